/** A line with a symbol of the icon set beside it. */
type Point = [icon: string, heading: string, text: string];

/**
 * The words of one picture. The function page in draw.ts lays them out, and the key of the entry
 * names the file: Uniform_Shirts becomes Uniform_Shirts.png, and a key that ends in "_Alternative"
 * gets the other arrangement. Four of the entries are drawn a second time as "_Own". The server
 * sends the finished pictures and doesn't read these texts, so a change shows up after draw.ts has
 * run again. A renamed key leaves the old file in place and writes a new one.
 */
export interface HighlightText {
  /**
   * The name of a symbol without its ending: "timer" is read from timer-fill.svg. It is drawn
   * large in the header, 260 pixels wide in the standard arrangement and 180 in the alternate one.
   * The names in points are looked up in the same way, so one symbol can serve in both places. The
   * type accepts any string, and a wrong name comes to light when draw.ts runs and can't read the
   * file.
   */
  icon: string;
  /**
   * Plain text, as draw.ts escapes it: markup would be printed as letters. It is set at 50 pixels,
   * and the room for it depends on the arrangement. The standard page leaves 850 - 2 * 64 = 722
   * pixels across, the alternate one at most 850 - 270 - 2 * 44 = 492. A title that fits on one
   * line in the first may need two in the second, also when the same entry is drawn as "_Own".
   */
  title: string;
  /**
   * Escaped like the title. It is set at 26 pixels with lines balanced in length, so a text a
   * little too long for one line is split into two similar halves. A line takes 26 * 1.4 = 36.4
   * pixels of height. The screenshot ends at the edge of the sheet, so what a longer text pushes
   * below 1108 pixels is cut off without an error.
   */
  intro: string;
  /**
   * Drawn from top to bottom in this order. The type sets no number, but the entries have three
   * each, and the height of the sheet limits it. A row is at least as high as its circle, 84
   * pixels, with 22 between rows: three rows take 3 * 84 + 2 * 22 = 296 of the 580 pixels between
   * the paddings of the standard page, and title and intro need their share. The alternate page
   * has 50 between rows, but no header above them.
   */
  points: Point[];
}

/** What each highlight page says, by the start of its file's name. */
// prettier-ignore
export const highlightTexts: Record<string, HighlightText> = {
  Work_Plan: {
    icon: 'checklist', title: 'A Work Plan You Can Read', intro: 'Every area of your building has its own list of tasks, each with the days on which it is due.',
    points: [
      ['domain', 'Made for your building', 'We measure each room and count what is in it.'],
      ['event_repeat', 'Each task has its rhythm', 'Nightly, weekly or monthly: nothing is left to memory.'],
      ['edit_note', 'Easy to change', 'Tell us what matters to you, and the plan follows.'],
    ],
  },
  Service_Requests: {
    icon: 'confirmation_number', title: 'Ask Once, See It Done', intro: 'A spill, an event, a burnt-out lamp: your request becomes a ticket that somebody owns.',
    points: [
      ['call', 'Call, write or scan', 'Your request reaches the crew in minutes.'],
      ['photo_camera', 'Photos before and after', 'You see the result without walking there.'],
      ['check_circle', 'Closed when you agree', 'A ticket stays open until the work is right.'],
    ],
  },
  Time_Tracking: {
    icon: 'timer', title: 'The Hours You Pay For', intro: 'Our crews check in at your building, so that every hour on the invoice was worked there.',
    points: [
      ['location_on', 'Checked in on site', 'Time and place are recorded at the door.'],
      ['notifications', 'No missed shifts', 'A supervisor is alerted when a shift starts late.'],
      ['calendar_month', 'Open books', 'Ask for the timesheet of any week.'],
    ],
  },
  Quality_Inspections: {
    icon: 'fact_check', title: 'Quality You Can Measure', intro: 'We inspect with you, area by area, and give each a score that you can follow over time.',
    points: [
      ['star', 'One scale for everything', 'Floors, glass and restrooms are rated alike.'],
      ['home_repair_service', 'Faults become tickets', 'What falls short is put right and checked again.'],
      ['trending_up', 'Better every month', 'Scores show where the crew improves.'],
    ],
  },
  Background_Checks: {
    icon: 'verified_user', title: 'People You Can Trust', intro: 'Our crews work in your rooms when you are not there. We know who they are.',
    points: [
      ['person_search', 'Checked before the first shift', 'Identity, references and records.'],
      ['policy', 'Checked again', 'Screening is renewed while people work for us.'],
      ['key', 'Keys and codes on record', 'We know who holds them, every day.'],
    ],
  },
  Background_Checks_Alternative: {
    icon: 'shield', title: 'Security Begins With Hiring', intro: 'Three steps stand between an application and your building.',
    points: [
      ['badge', 'Who are you?', 'Identity and the right to work.'],
      ['groups', 'Who knows you?', 'Talks with former employers.'],
      ['policy', 'What is on record?', 'A search of public records, as the law allows.'],
    ],
  },
  Supplies_Equipment: {
    icon: 'cleaning_services', title: 'The Right Tools', intro: 'Good equipment cleans faster, quieter and with less water.',
    points: [
      ['vacuum', 'Filters that hold dust back', 'Cleaner carpets and cleaner air.'],
      ['soap', 'Colors for each room type', 'A restroom cloth never meets a desk.'],
      ['inventory_2', 'Always in stock', 'We watch paper, soap and liners for you.'],
    ],
  },
  Supplies_Equipment_Alternative: {
    icon: 'eco', title: 'Clean and Green', intro: 'What we bring into your building is gentle on people and on the planet.',
    points: [
      ['water_drop', 'Mixed by machine', 'No more concentrate than is needed.'],
      ['recycling', 'Bottles are refilled', 'Less plastic leaves your building.'],
      ['labs', 'Data sheets on the cart', 'You can look up every product.'],
    ],
  },
  Uniform_Shirts: {
    icon: 'apparel', title: 'Easy to Recognize', intro: 'Everyone on our crew wears a clean company shirt, on every shift.',
    points: [
      ['visibility', 'Seen at a glance', 'Your staff and guards know who is at work.'],
      ['thumb_up', 'Neat and professional', 'We look after your building and our looks.'],
      ['front_hand', 'Fit for the job', 'Closed shoes, gloves and safe clothing.'],
    ],
  },
  Uniform_Shirts_Alternative: {
    icon: 'styler', title: 'One Crew, One Look', intro: 'A shirt says more than a name: somebody here is responsible.',
    points: [
      ['school', 'Earned with training', 'Shirts are handed out after the course.'],
      ['handshake', 'A friendly word', 'Your visitors know whom to ask.'],
      ['verified', 'Our name is on it', 'So we do it well.'],
    ],
  },
  ID_Badges: {
    icon: 'badge', title: 'A Face and a Name', intro: 'Each of our people wears a photo badge where you can read it.',
    points: [
      ['id_card', 'Photo, name and company', 'No strangers in your halls.'],
      ['lock_open_right', 'Ready for your doors', 'We work with your access system.'],
      ['event_repeat', 'Returned on the last day', 'Old badges open nothing.'],
    ],
  },
  ID_Badges_Alternative: {
    icon: 'id_card', title: 'Know Who Is In', intro: 'Badges and check-ins together show who was in the building, and when.',
    points: [
      ['door_front', 'At the door', 'The crew checks in as it arrives.'],
      ['schedule', 'During the shift', 'You can ask who is there right now.'],
      ['fact_check', 'Afterwards', 'The record is kept for your questions.'],
    ],
  },
  'Front-Line_Supervision': {
    icon: 'supervisor_account', title: 'A Supervisor on Site', intro: 'Problems are solved where they arise: in the building, during the shift.',
    points: [
      ['visibility', 'Walks every area', 'With the same list that the crew works by.'],
      ['school', 'Teaches on the job', 'New people never start alone.'],
      ['phone_in_talk', 'Answers your call', 'You have a name and a number.'],
    ],
  },
  'Front-Line_Supervision_Alternative': {
    icon: 'engineering', title: 'Leaders Who Clean', intro: 'Our supervisors started on the crew, and still know how it is done.',
    points: [
      ['groups', 'Small teams', 'One supervisor looks after a few buildings.'],
      ['calendar_month', 'A visit every week', 'Planned, and sometimes a surprise.'],
      ['chat', 'A talk every month', 'With you, about what could be better.'],
    ],
  },
  'Same-Day_Response': {
    icon: 'bolt', title: 'Answered the Same Day', intro: 'When you need us, tomorrow is too late.',
    points: [
      ['support_agent', 'A person picks up', 'On every business day.'],
      ['speed', 'On the way within hours', 'A crew is never far.'],
      ['check_circle', 'You hear from us', 'With a message when it is done.'],
    ],
  },
  'Same-Day_Response_Alternative': {
    icon: 'support_agent', title: 'One Call Is Enough', intro: 'You should not have to explain a problem twice.',
    points: [
      ['call', 'Tell us', 'By phone, by mail or in the app.'],
      ['assignment', 'We write it down', 'With the place, a photo and a time.'],
      ['thumb_up', 'You confirm', 'Only then is it closed.'],
    ],
  },
  ATP_Testing: {
    icon: 'biotech', title: 'Clean, and Proven', intro: 'A swab shows in seconds what the eye can’t see: what is left on a surface.',
    points: [
      ['science', 'Swab', 'Desks, handles and other places that hands touch.'],
      ['monitoring', 'Read', 'The meter gives a number, not an opinion.'],
      ['trending_up', 'Compare', 'Before and after, month by month.'],
    ],
  },
  ATP_Testing_Alternative: {
    icon: 'monitoring', title: 'Numbers for Hygiene', intro: 'We test the same places each time, so that results can be compared.',
    points: [
      ['location_on', 'Ten fixed places', 'Chosen with you, marked on the plan.'],
      ['calendar_month', 'Once a quarter', 'More often where food or patients are near.'],
      ['edit_note', 'A short report', 'With what we will do about high readings.'],
    ],
  },
  'COVID-19_Disinfecting': {
    icon: 'sanitizer', title: 'Disinfecting Done Right', intro: 'Surfaces are cleaned first, then kept wet for as long as the label asks.',
    points: [
      ['clean_hands', 'Where hands touch', 'Handles, switches, rails and keyboards.'],
      ['masks', 'Safe for everyone', 'Trained people with the right protection.'],
      ['schedule', 'Fast when it counts', 'After a confirmed case we come at once.'],
    ],
  },
  'COVID-19_Disinfecting_Alternative': {
    icon: 'health_and_safety', title: 'Ready for the Next Wave', intro: 'A plan for your building, before anybody coughs.',
    points: [
      ['domain', 'Now', 'We list the rooms and surfaces at risk.'],
      ['event_repeat', 'In season', 'Touch points are disinfected on every visit.'],
      ['emergency', 'In an emergency', 'An electrostatic sprayer covers whole floors.'],
    ],
  },
};
