/*
 * Holds the twelve topics of the guide as the one source for its menu and its topic pages. The
 * menu draws a card for each entry; a topic page finds its entry by page name, and its button
 * leads to the entry that follows. Moving an entry therefore changes both the menu and the way
 * through the guide, and the last entry leads back out of it.
 */
import type { PageName } from '../../../core/pages';
import type { IllustrationName } from '../../../ui/illustrations/illustrations';

/**
 * Pass an entry on as it is: the next topic is found by the identity of this object, not by its
 * content.
 */
export interface GuideTopic {
  /**
   * Must be unique, as the menu tracks its cards by it and topicOf takes the first match. The page
   * class has to look its topic up under this same name.
   */
  page: PageName;
  /**
   * A translation key, which the menu sends through the translate pipe.
   */
  title: string;
  /**
   * Translation keys in reading order. They must differ within a topic, because a lesson tracks
   * its paragraphs by them.
   */
  paragraphs: string[];
  /** Its picture in the menu. */
  card: IllustrationName;
  /**
   * In the order of swiping, and never empty. A lesson given several shows a carousel, as for the
   * five of DemonstrationAdddevicePage; a single one stands alone.
   */
  pictures: IllustrationName[];
}

/** In the order of the menu, which is also the order in which one leads to the next. */
export const TOPICS: GuideTopic[] = [
  {
    page: 'DemonstrationFunctionPage',
    title: 'DEMONSTRATION.FUNCTION',
    paragraphs: ['DEMONSTRATION.FUNCTION_DETAIL_ONE', 'DEMONSTRATION.FUNCTION_DETAIL_TWO'],
    card: 'demonstration3',
    pictures: ['function1', 'function2', 'function3'],
  },
  {
    page: 'DemonstrationAirPage',
    title: 'DEMONSTRATION.ADD_AIR',
    paragraphs: ['DEMONSTRATION.ADD_AIR_DETAIL'],
    card: 'demonstration4',
    pictures: ['air1', 'air2', 'air3', 'air4'],
  },
  {
    page: 'DemonstrationAdddevicePage',
    title: 'DEMONSTRATION.AIR_DEVICE',
    paragraphs: ['DEMONSTRATION.AIR_DEVICE_DETAIL'],
    card: 'addairdevice',
    pictures: ['adddevice1', 'adddevice2', 'adddevice3', 'adddevice4', 'adddevice5'],
  },
  {
    page: 'DemonstrationHomePage',
    title: 'DEMONSTRATION.HOME',
    paragraphs: ['DEMONSTRATION.HOME_DETAIL'],
    card: 'demonstration1',
    pictures: ['home'],
  },
  {
    page: 'DemonstrationHomeSharePage',
    title: 'DEMONSTRATION.FAMILY_SHARE',
    paragraphs: ['DEMONSTRATION.FAMILY_SHARE_DETAIL'],
    card: 'demonstration2',
    pictures: ['home_share', 'home_share2'],
  },
  {
    page: 'DemonstrationAirControlPage',
    title: 'DEMONSTRATION.AIR_CONTROL',
    paragraphs: ['DEMONSTRATION.AIR_CONTROL_DETAIL'],
    card: 'demonstration5',
    pictures: ['control1'],
  },
  {
    page: 'DemonstrationDevicectlPage',
    title: 'DEMONSTRATION.AIR_DEVICE_CONTROL',
    paragraphs: ['DEMONSTRATION.AIR_DEVICE_CONTROL_DETAIL'],
    card: 'devicecontrol',
    pictures: ['ctl1', 'ctl2', 'ctl3', 'ctl4'],
  },
  {
    page: 'DemonstrationAirDeletePage',
    title: 'DEMONSTRATION.DELETE_AIR',
    paragraphs: ['DEMONSTRATION.DELETE_AIR_DETAIL'],
    card: 'demonstration6',
    pictures: ['delet_air'],
  },
  {
    page: 'DemonstrationIntelligencePage',
    title: 'DEMONSTRATION.INTELLIGENCE',
    paragraphs: ['DEMONSTRATION.INTELLIGENCE_DETAIL'],
    card: 'demonstration7',
    pictures: ['intelligence1', 'intelligence2'],
  },
  {
    page: 'DemonstrationVoicePage',
    title: 'DEMONSTRATION.INTELLIGENCE_VOICE',
    paragraphs: ['DEMONSTRATION.INTELLIGENCE_VOICE_DETAIL'],
    card: 'demonstration8',
    pictures: ['voice'],
  },
  {
    page: 'DemonstrationSalePage',
    title: 'DEMONSTRATION.SALE',
    paragraphs: ['DEMONSTRATION.SALE_DETAIL'],
    card: 'demonstration9',
    pictures: ['sale'],
  },
  {
    page: 'DemonstrationLeaveHomePage',
    title: 'DEMONSTRATION.LEAVE_HOME',
    paragraphs: ['DEMONSTRATION.LEAVE_HOME_DETAIL'],
    card: 'demonstration10',
    pictures: ['leave_home'],
  },
];
