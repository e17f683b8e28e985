import type { Transition } from '@uirouter/angular';
import { fetchFrame, MemberEntry } from '@/Member/Frame/memberEntry';
import type { StateName } from '../stateName';
import { blank, screen, type StateTable } from './screen';

const shown = { ...blank('imageList', 'backParams'), goBack: 'member.home' satisfies StateName, index: 0 };

export const general = {
  error: screen(
    '/error',
    async () => (await import('@/common/Widgets/errorScreen/errorScreen')).ErrorScreen,
    {
      params: blank('message'),
      // A bookmark of it has nothing to say.
      redirectTo: (change: Transition) =>
        change.params()['message'] ? undefined : ('authenticate.login' satisfies StateName),
    },
  ),
  member: {
    url: '/member',
    abstract: true,
    component: MemberEntry,
    lazyLoad: async (change) => {
      await fetchFrame(change);
      return {};
    },
    // The router loads a state only once, and may have done so for a mailed review, which needs no frame.
    onEnter: fetchFrame,
    onRetain: fetchFrame,
  },
  'member.home': screen('/home', async () => (await import('@/Member/Home/home')).HomeCtrl),
  'member.language': screen(
    '/language',
    async () => (await import('@/Member/Language/language')).LanguageCtrl,
  ),
  'member.contactUs': screen(
    '/contactUs',
    async () => (await import('@/Member/ContactUs/contactUs')).ContactUsController,
  ),

  'member.view': screen('/view', async () => (await import('@/Member/View/view')).ViewHighlightController, {
    params: shown,
  }),
  'member.viewSelect': screen(
    '/viewSelect',
    async () => (await import('@/Member/View/viewSelect')).ViewSelectHighlightController,
    {
      // The router calls a function given as a default and takes what it returns.
      params: { ...shown, ...blank('imageListAlt', 'defaultList'), saveFunction: () => () => undefined },
    },
  ),
} satisfies StateTable;
