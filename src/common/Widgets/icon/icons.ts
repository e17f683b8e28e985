/*
 * Collects the SVG drawings in one object, from which the icon component picks one by name and
 * writes it into its element as HTML. Each import yields the drawing's text, not a URL, as the
 * module declaration for SVG files says; with a loader that gives URLs, the icons would show up as
 * plain text. The entries use the shorthand form, so the import's name is also the key, and
 * screens write it with the same underscores as the file has. Since the icon component looks names
 * up at run time, a drawing is bundled once it is listed, even if no screen uses it.
 */
import add from '@material-symbols/svg-400/rounded/add.svg';
import add_a_photo from '@material-symbols/svg-400/rounded/add_a_photo.svg';
import arrow_drop_down from '@material-symbols/svg-400/rounded/arrow_drop_down.svg';
import broken_image from '@material-symbols/svg-400/rounded/broken_image.svg';
import calculate from '@material-symbols/svg-400/rounded/calculate.svg';
import calendar_month from '@material-symbols/svg-400/rounded/calendar_month.svg';
import call from '@material-symbols/svg-400/rounded/call.svg';
import check from '@material-symbols/svg-400/rounded/check.svg';
import check_circle from '@material-symbols/svg-400/rounded/check_circle.svg';
import checklist from '@material-symbols/svg-400/rounded/checklist.svg';
import chevron_left from '@material-symbols/svg-400/rounded/chevron_left.svg';
import chevron_right from '@material-symbols/svg-400/rounded/chevron_right.svg';
import close from '@material-symbols/svg-400/rounded/close.svg';
import cloud_off from '@material-symbols/svg-400/rounded/cloud_off.svg';
import confirmation_number from '@material-symbols/svg-400/rounded/confirmation_number.svg';
import contact_support from '@material-symbols/svg-400/rounded/contact_support.svg';
import do_not_disturb_on from '@material-symbols/svg-400/rounded/do_not_disturb_on.svg';
import domain from '@material-symbols/svg-400/rounded/domain.svg';
import drag_indicator from '@material-symbols/svg-400/rounded/drag_indicator.svg';
import edit from '@material-symbols/svg-400/rounded/edit.svg';
import error from '@material-symbols/svg-400/rounded/error.svg';
import event_repeat from '@material-symbols/svg-400/rounded/event_repeat.svg';
import fact_check from '@material-symbols/svg-400/rounded/fact_check.svg';
import groups from '@material-symbols/svg-400/rounded/groups.svg';
import help from '@material-symbols/svg-400/rounded/help.svg';
import home from '@material-symbols/svg-400/rounded/home.svg';
import image from '@material-symbols/svg-400/rounded/image.svg';
import inbox from '@material-symbols/svg-400/rounded/inbox.svg';
import keyboard_arrow_down from '@material-symbols/svg-400/rounded/keyboard_arrow_down.svg';
import language from '@material-symbols/svg-400/rounded/language.svg';
import location_on from '@material-symbols/svg-400/rounded/location_on.svg';
import logout from '@material-symbols/svg-400/rounded/logout.svg';
import mail from '@material-symbols/svg-400/rounded/mail.svg';
import menu from '@material-symbols/svg-400/rounded/menu.svg';
import notifications from '@material-symbols/svg-400/rounded/notifications.svg';
import open_in_full from '@material-symbols/svg-400/rounded/open_in_full.svg';
import open_in_new from '@material-symbols/svg-400/rounded/open_in_new.svg';
import person_search from '@material-symbols/svg-400/rounded/person_search.svg';
import photo_camera from '@material-symbols/svg-400/rounded/photo_camera.svg';
import picture_as_pdf from '@material-symbols/svg-400/rounded/picture_as_pdf.svg';
import remove from '@material-symbols/svg-400/rounded/remove.svg';
import request_quote from '@material-symbols/svg-400/rounded/request_quote.svg';
import schedule from '@material-symbols/svg-400/rounded/schedule.svg';
import search from '@material-symbols/svg-400/rounded/search.svg';
import sms from '@material-symbols/svg-400/rounded/sms.svg';
import sync from '@material-symbols/svg-400/rounded/sync.svg';
import translate from '@material-symbols/svg-400/rounded/translate.svg';

/** The app's icons. To add one, import it here under its own name, in alphabetical order. */
export const icons = {
  add,
  add_a_photo,
  arrow_drop_down,
  broken_image,
  calculate,
  calendar_month,
  call,
  check,
  check_circle,
  checklist,
  chevron_left,
  chevron_right,
  close,
  cloud_off,
  confirmation_number,
  contact_support,
  do_not_disturb_on,
  domain,
  drag_indicator,
  edit,
  error,
  event_repeat,
  fact_check,
  groups,
  help,
  home,
  image,
  inbox,
  keyboard_arrow_down,
  language,
  location_on,
  logout,
  mail,
  menu,
  notifications,
  open_in_full,
  open_in_new,
  person_search,
  photo_camera,
  picture_as_pdf,
  remove,
  request_quote,
  schedule,
  search,
  sms,
  sync,
  translate,
};

/**
 * The union of the keys above, so it follows the list by itself: a new entry is allowed at once,
 * and removing one turns its remaining typed uses into compile errors. With strict template
 * checks, name="error" compiles and name="eror" doesn't. This works because the object has no type
 * annotation; declared as a record with string keys, it would accept any name. The type is gone at
 * run time, so a name that comes from data as a plain string has to be checked against the keys
 * first, as the lookup would otherwise give undefined.
 */
export type IconName = keyof typeof icons;
