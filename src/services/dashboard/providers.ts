import { CommandDialogs } from '../control/command-dialogs';
import { HomeCreation } from '../home/home-creation';
import { AddEntries } from './add-entries';
import { Dashboard } from './dashboard';
import { DevicePages } from './device-pages';
import { FirmwareOffers } from './firmware-offers';
import { HomeLoader } from './home-loader';
import { HomeStore } from './home-store';
import { PushRegistration } from './push-registration';
import { QuickControl } from './quick-control';
import { SceneActions } from './scene-actions';
import { SimpleTimers } from './simple-timers';
import { StatusPoll } from './status-poll';
import { Surroundings } from './surroundings';

/** Everything that lives and ends with the dashboard's page. */
export const dashboardServices = [
  CommandDialogs,
  HomeStore,
  StatusPoll,
  SimpleTimers,
  Surroundings,
  FirmwareOffers,
  HomeLoader,
  Dashboard,
  QuickControl,
  SceneActions,
  DevicePages,
  AddEntries,
  HomeCreation,
  PushRegistration,
];
