/*
 * Lists the screens where a bid's areas are measured: the overview of areas, the rooms within
 * them, the entry form and the express entry. Measured bids show filled screens, while two
 * unmeasured ones give the chooser and the empty express screens. What the rows type is never
 * saved, so they can share these bids.
 */
import { bid, demoBids } from '../bidRoutes.ts';
import type { Row } from '../row.ts';
import { fill, inTurn, tap, type Step } from '../steps.ts';

/**
 * Without "as const" the trade would widen to a plain string.
 */
const unmeasured = { trade: 'Janitorial', id: '502' } as const;
const unmeasuredLayouts = { trade: 'Moving', id: '517' } as const;

/**
 * row('rooms', 'rooms', ...) gives the name "bids/measure-rooms" and the state
 * "member.bids.bid.rooms".
 */
const row = (name: string, screen: string, shows: string, ...steps: Step[]): Row => ({
  name: `bids/measure-${name}`,
  state: `member.bids.bid.${screen}`,
  user: 'master',
  shows,
  steps,
});

const areas = bid(demoBids.janitorial, 'areas');
const form = bid(demoBids.janitorial, 'areasForm');
/**
 * The form starts without an area, and the fields that rows fill or look for come after one is
 * chosen.
 */
const formFor = (area: string) => inTurn(form, tap(/^Area:/), tap(area, 'option'));
/**
 * The optional items lie further down the form, so this brings them into view for the picture.
 */
const toItems: Step = ({ page }) => page.getByText('Optional item...').scrollIntoViewIfNeeded();
const express = bid(unmeasured, 'express');
/**
 * The two shares add up to 60 + 25 = 85, the "85%" that the row "express" waits for.
 */
const percentages = fill({ 'Waiting Room, percent': '60', 'Exam Rooms, percent': '25' });

export const rows: Row[] = [
  row('areas', 'areas', '4 flights', areas),
  row('layouts', 'areas', '680 sq ft', bid(demoBids.moving, 'areas')),
  row('chooser', 'areas', 'Enter Measurements', bid(unmeasured, 'areas')),
  row('rooms', 'rooms', 'Operatory', areas, tap(/^Exam Rooms/)),
  row('room', 'rooms', 'Difficulty', areas, tap(/^Exam Rooms/), tap(/^Operatory/)),
  row('stairwell', 'rooms', 'Floor', areas, tap(/^Stairwells/), tap(/^Back stairs/)),
  row('form-start', 'areasForm', 'Area...', form),
  row('form', 'areasForm', 'Total Count', formFor('Restrooms'), fill({ Qty: '2', 'Sq Ft': '90' })),
  row('form-items', 'areasForm', 'Optional item...', formFor('Restrooms'), toItems),
  row('form-list', 'areasForm', 'Operatory', formFor('Exam Rooms'), tap('List')),
  row('form-room', 'areasForm', 'Total Sq Ft', formFor('Exam Rooms'), tap('List'), tap(/^Operatory/)),
  row('form-notes', 'areasForm', 'Internal', form, tap('Notes')),
  row('express', 'express', '85%', express, percentages),
  row('express-layouts', 'express', 'Select area...', bid(unmeasuredLayouts, 'express')),
  row('express-rename', 'express', 'New name', express, tap('Change Hallways')),
];
