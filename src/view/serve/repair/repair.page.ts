/*
 * Collects a request for a repair and sends it. The customer's data come from the base form, while
 * this class adds the model, manufacturing number, purchase date, fault and visit, which
 * `confirmRepair` gathers into one `RepairForm`. A scanned number arrives through the
 * `nbCodeGetSuccess` event. After a success a notice appears and the form closes by timer.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { format } from 'date-fns/format';
import { type RepairForm, repairFault, repairRequest } from '../../../services/after-sales/order-forms';
import { outcomeOf, outcomeText } from '../../../services/after-sales/service-order-client';
import { CameraGate } from '../../../services/device/camera-gate';
import { Session } from '../../../services/session/session';
import { PictureComponent } from '../../../core/picture/picture.component';
import { FORM_PARTS, OrderFormPage } from '../form/order-form-page';
import { VisitPicker } from '../form/visit-picker';
import { VisitRowComponent } from '../form/visit-row.component';

const EARLIEST_PURCHASE = new Date(1990, 0, 1);
const MAKE_NO_LENGTH = 12;
const NOTICE_DELAY = 1000;
const NOTICE_TIME = 2000;

/** Asks for an engineer: who and where, which unit, what is wrong, and when. */
@Component({
  selector: 'page-repair',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FORM_PARTS, PictureComponent, VisitRowComponent],
  templateUrl: './repair.page.html',
  styleUrl: '../form/form.scss',
})
export class RepairPage extends OrderFormPage {
  private readonly cameraGate = inject(CameraGate);
  private readonly session = inject(Session);

  protected readonly leaveQuestion = 'SERVE.NO_YES_REPAIR';
  /**
   * Compared as text, so that 1 and `1` both count. Any other value, or none, starts with false.
   */
  protected readonly isMan = signal(String(this.user?.sex) === '1');
  protected readonly model = signal('');
  protected readonly makeNo = signal('');
  protected readonly buyDate = signal('');
  protected readonly fault = signal('');
  /**
   * The second argument takes all blanks out of a frame, so the one between the translated word
   * and the hours goes too.
   */
  protected readonly visit = new VisitPicker(
    [`${this.text('COMMON.AM')} 8:30~12:00`, `${this.text('COMMON.PM')} 13:00~18:30`],
    (frame) => frame.replaceAll(' ', ''),
  );
  /**
   * The chosen day as a `Date`, kept beside the text in `buyDate` so that the picker can open on
   * it again.
   */
  private bought?: Date;

  constructor() {
    super();
    this.subscribe('nbCodeGetSuccess', (code) => this.hasTroubleCode(code));
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    void this.whileReading(this.region.load());
  }

  protected async toScan(): Promise<void> {
    if (!(await this.cameraGate.pass(this.destroyRef))) return;
    await this.pages.push('ScanNBCodePage', { homeId: 0, tiroCode: '', pageName: 'repair' });
  }

  /**
   * The length alone decides: 12 characters are taken as they are. Any other code empties the
   * field, even if an earlier scan had filled it, and the toast asks for a correct number.
   */
  private hasTroubleCode(code: string): void {
    const isMakeNo = code.length === MAKE_NO_LENGTH;
    this.makeNo.set(isMakeNo ? code : '');
    if (!isMakeNo) this.commonService.showToast('请扫描或输入正确的设备制造编号');
  }

  /**
   * The limits are made anew at each call, so the latest day is today even if the form has been
   * open overnight. The picker starts at the day chosen before, or else at today. Leaving it
   * without a date keeps the earlier choice.
   */
  protected async chooseBuyDate(): Promise<void> {
    const limits = { earliest: EARLIEST_PURCHASE, latest: new Date() };
    const wording = { isChinese: !this.isSetToEnglish };
    const date = await this.pickers.askDate(
      this.text('SERVE.BUY_DATE'),
      this.bought ?? limits.latest,
      limits,
      wording,
    );
    if (!date) return;
    this.bought = date;
    this.buyDate.set(format(date, 'yyyy-MM-dd'));
  }

  protected async confirmRepair(): Promise<void> {
    const form: RepairForm = {
      ...this.customer(),
      isMan: this.isMan(),
      model_id: this.model(),
      make_no: this.makeNo(),
      buy_date: this.buyDate(),
      fault_desc: this.fault(),
      visit: this.visit.chosen(),
    };
    // Taken before the request, so that the notice below is tied to the session that sent the form
    // and is dropped if another one has begun since.
    const isSameSession = this.session.mark();
    const reply = await this.send('REPAIR_DATA', repairFault(form), repairRequest(form));
    if (!reply) return;
    const words = this.text(outcomeText(reply, 'SERVE.REPAIR_SUCCESS', 'SERVE.REPAIR_FAILED'));
    // After any other outcome the form stays open with its entries, ready to be sent again.
    if (outcomeOf(reply) !== 'done') return this.commonService.showToast(words);
    // eslint-disable-next-line no-restricted-globals -- whoever has left the form by then is told as well
    setTimeout(() => {
      if (isSameSession()) this.showNotice(this.isSetToEnglish ? words : '报修成功', NOTICE_TIME);
    }, NOTICE_DELAY);
    // The notice starts after 1000 ms and lasts 2000 ms, so the form closes after 3000 ms, just as
    // the notice ends.
    this.timers.after(NOTICE_DELAY + NOTICE_TIME, () => void this.closePage());
  }
}
