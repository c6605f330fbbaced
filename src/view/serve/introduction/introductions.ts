/*
 * Holds the content of three service introductions as translation keys rather than finished words.
 * The helpers build the repeated parts: `steps` turns bare names into keys and numbers, and
 * `facts` pairs four labels with their texts. A subclass of `IntroductionPage` picks one of the
 * constants as its `service`.
 */
import type { PageName } from '../../../core/pages';
import type { ChargeType } from '../../../services/after-sales/charge-texts';

/** What is said about a service before it is booked. Texts are given by their keys. */
export interface Introduction {
  title: string;
  name: string;
  /**
   * Without it the page asks for no charge text and its charge stays empty.
   */
  charge?: ChargeType;
  notice?: string;
  facts: { label: string; text: string }[];
  work: { picture: string; caption: string }[];
  stepsHeading: string;
  steps: Step[];
  form: PageName;
}

interface Step {
  /** "5." for a title that has no number of its own. */
  number: string;
  title: string;
  description: string;
}

const FIRST_STEPS = ['CONTACT_USER', 'SCENE_CONFIRM', 'CLEAN_READY', 'SCREEN_CLEAN'];
/** Their place differs between the two kinds of maintenance, so their titles have no number. */
const LAST_STEPS = ['BOX_CHECK', 'INDOOR_RECOVERY', 'DEVICE_RUN', 'SCREEN_ARRANGE'];

/**
 * Numbers follow the place in the whole list: after the four first steps BOX_CHECK has index 4 and
 * gets "5."; with the three extra steps of fine maintenance it has index 7 and gets "8.".
 */
const steps = (...names: string[]): Step[] =>
  names.map((name, index) => ({
    number: LAST_STEPS.includes(name) ? `${index + 1}.` : '',
    title: `SERVE.${name}`,
    description: `SERVE.${name}_${name === 'HEAT_EXCHANGER_CLEAR' ? 'CLEAR' : 'CONTENT'}`,
  }));

/**
 * Object.entries keeps the order in which these keys are written, so that is also the order of the
 * facts. The caller varies three texts; CHARGE_9 is fixed to COST_58.
 */
const facts = (validity: string, note: string, content: string) =>
  Object.entries({ CHARGE_13: validity, COST_4: note, CHARGE_16: content, CHARGE_9: 'COST_58' }).map(
    ([label, text]) => ({ label: `POLICY_ABROAD.${label}`, text: `POLICY_ABROAD.${text}` }),
  );

/**
 * The order counts: standard maintenance takes the first three entries, fine maintenance all five.
 */
const WORK = [
  { picture: 'img01', caption: 'SERVE.DISASSEMBLE' },
  { picture: 'img02', caption: 'SERVE.INTRODUCE2' },
  { picture: 'img03', caption: 'SERVE.INTRODUCE3' },
  { picture: 'img04', caption: 'SERVE.INTRODUCE5' },
  { picture: 'img05', caption: 'SERVE.INTRODUCE6' },
];

export const STANDARD_MAINTENANCE: Introduction = {
  title: 'SERVE.STANDARD_CULTURE_APPOINTMENT',
  name: 'SERVE.STANDARD_SERVE',
  charge: '5',
  facts: facts('CHARGE_14', 'CHARGE_6', 'CHARGE_11'),
  work: WORK.slice(0, 3),
  stepsHeading: 'SERVE.CONTENT_TITLE1',
  steps: steps(...FIRST_STEPS, ...LAST_STEPS),
  form: 'AppointmentApplicationPage',
};

export const FINE_MAINTENANCE: Introduction = {
  title: 'SERVE.DEPTH_CULTURE_APPOINTMENT',
  name: 'SERVE.DEPTH_SERVE',
  charge: '6',
  facts: facts('CHARGE_15', 'CHARGE_8', 'CHARGE_12'),
  work: WORK,
  stepsHeading: 'SERVE.CONTENT_TITLE',
  steps: steps(...FIRST_STEPS, 'WIND_CLEAN', 'HEAT_EXCHANGER_CLEAR', 'WATER_PLATE_CLEAR', ...LAST_STEPS),
  form: 'CleaningApplicationPage',
};

export const RELOCATION: Introduction = {
  title: 'SERVE.MOVE_MACHINE',
  name: 'SERVE.MOVE_SERVE',
  notice: 'SERVE.INTRODUCE7',
  facts: [],
  work: [],
  stepsHeading: 'SERVE.MOVE_MACHINE_TITLE',
  steps: steps('EARLY_READY', 'DISMANTLE_MACHINE', 'INSTALL', 'CHECK_RUN'),
  form: 'MoveMachineSecondPage',
};
