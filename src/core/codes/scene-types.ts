/** The types of scenes, as the service codes them. */
export const SceneType = {
  LEAVE_HOME: '1',
  BACK_HOME: '2',
  SAVE_ENERGY: '3',
  /** Sleep management has taken its place. */
  OLD_SLEEP: '4',
  MANUAL: '5',
  TIMED: '6',
  AUTOMATIC: '7',
  WAKE_UP: 'A',
  BEFORE_SLEEP: 'B',
  /** Opens the curtains at its hour. */
  TIMED_WAKE_UP: 'C',
  SUN_PROTECTION: 'D',
  MOVIE: 'E',
  /** Holds sleep curves. */
  SLEEP_MANAGEMENT: 'F',
  // Linkage scenes, which an air monitor starts
  SUMMER: 'G',
  WINTER: 'H',
  DRYING: 'J',
  CLEANING: 'K',
} as const;
