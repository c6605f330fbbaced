/*
 * Gives each of the twelve topics of the guide a page of its own. The classes share one template
 * and differ in selector, topic and base class; moving on and going back are inherited. The first
 * eight extend TopicPage, the last four MarkedTopicPage, which also takes a tip and hands it on to
 * the next topic.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { LessonComponent } from './lesson.component';
import { MarkedTopicPage, TopicPage, topicOf } from './topic-page';

/**
 * One list for all the pages here, because they use the same template: whatever that template
 * comes to use is added once.
 */
const PARTS = [LessonComponent, PageHeaderComponent, TranslatePipe];

@Component({
  selector: 'page-demonstration-function',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: PARTS,
  templateUrl: './topic-page.html',
})
export class DemonstrationFunctionPage extends TopicPage {
  /**
   * This is the entry of TOPICS itself, not a copy. The inherited next() looks for it with
   * indexOf, which compares by identity: a copy would give -1, and -1 + 1 = 0 would lead back to
   * the first topic.
   */
  protected readonly topic = topicOf('DemonstrationFunctionPage');
}

@Component({
  selector: 'page-demonstration-air',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: PARTS,
  templateUrl: './topic-page.html',
})
export class DemonstrationAirPage extends TopicPage {
  protected readonly topic = topicOf('DemonstrationAirPage');
}

@Component({
  selector: 'page-demonstration-adddevice',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: PARTS,
  templateUrl: './topic-page.html',
})
export class DemonstrationAdddevicePage extends TopicPage {
  protected readonly topic = topicOf('DemonstrationAdddevicePage');
}

@Component({
  selector: 'page-demonstration-home',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: PARTS,
  templateUrl: './topic-page.html',
})
export class DemonstrationHomePage extends TopicPage {
  /**
   * Stands at index 3, so its button leads to index 4, DemonstrationHomeSharePage.
   */
  protected readonly topic = topicOf('DemonstrationHomePage');
}

@Component({
  selector: 'page-demonstration-home-share',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: PARTS,
  templateUrl: './topic-page.html',
})
export class DemonstrationHomeSharePage extends TopicPage {
  protected readonly topic = topicOf('DemonstrationHomeSharePage');
}

@Component({
  selector: 'page-demonstration-air-control',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: PARTS,
  templateUrl: './topic-page.html',
})
export class DemonstrationAirControlPage extends TopicPage {
  protected readonly topic = topicOf('DemonstrationAirControlPage');
}

@Component({
  selector: 'page-demonstration-devicectl',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: PARTS,
  templateUrl: './topic-page.html',
})
export class DemonstrationDevicectlPage extends TopicPage {
  protected readonly topic = topicOf('DemonstrationDevicectlPage');
}

@Component({
  selector: 'page-demonstration-air-delete',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: PARTS,
  templateUrl: './topic-page.html',
})
export class DemonstrationAirDeletePage extends TopicPage {
  /**
   * The last topic without a tip. The next page can take one but gets none from here, so going
   * back from there leads to the menu.
   */
  protected readonly topic = topicOf('DemonstrationAirDeletePage');
}

@Component({
  selector: 'page-demonstration-intelligence',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: PARTS,
  templateUrl: './topic-page.html',
})
export class DemonstrationIntelligencePage extends MarkedTopicPage {
  /**
   * With the tip "intelligent", going back from here leads to AddPage instead of the menu.
   */
  protected readonly topic = topicOf('DemonstrationIntelligencePage');
}

@Component({
  selector: 'page-demonstration-voice',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: PARTS,
  templateUrl: './topic-page.html',
})
export class DemonstrationVoicePage extends MarkedTopicPage {
  protected readonly topic = topicOf('DemonstrationVoicePage');
}

@Component({
  selector: 'page-demonstration-sale',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: PARTS,
  templateUrl: './topic-page.html',
})
export class DemonstrationSalePage extends MarkedTopicPage {
  protected readonly topic = topicOf('DemonstrationSalePage');
}

@Component({
  selector: 'page-demonstration-leave-home',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: PARTS,
  templateUrl: './topic-page.html',
})
export class DemonstrationLeaveHomePage extends MarkedTopicPage {
  /**
   * The last entry, at index 11. TOPICS.at(12) is undefined, so its button goes back instead of
   * pushing a page.
   */
  protected readonly topic = topicOf('DemonstrationLeaveHomePage');
}
