import { Injectable, inject } from '@angular/core';
import type { EngineeringInfo, ProjectInfo } from '../../core/records/service-information';
import type { Rows } from '../../core/records/service-order';
import type { ServiceUrlKey } from '../requests/servicer-uls';
import { Session } from '../session/session';
import { rowsOf } from './service-order';
import { BRAND_ID, ServiceOrderClient, type ServiceParams } from './service-order-client';

/** The user's products and their installations. What cannot be read is empty, and nothing is said. */
@Injectable({ providedIn: 'root' })
export class Products {
  private readonly client = inject(ServiceOrderClient);
  private readonly session = inject(Session);

  async list(): Promise<ProjectInfo[]> {
    const params = { row_id: '', phones: this.phoneNo, brand_id: BRAND_ID };
    return rowsOf(await this.ask<Rows<ProjectInfo>>('PROJECT_LIST', params));
  }

  async byNumber(row_id: string): Promise<ProjectInfo | undefined> {
    const params = { row_id, phones: '', serial_no: '', brand_id: BRAND_ID };
    return rowsOf(await this.ask<Rows<ProjectInfo>>('PROJECT_INFO', params))[0];
  }

  async bySerialNumber(serial_no: string): Promise<ProjectInfo | undefined> {
    const params = { row_id: '', phones: '', serial_no, brand_id: BRAND_ID };
    return rowsOf(await this.client.read<Rows<ProjectInfo>>('PROJECT_INFO', params))[0];
  }

  async installations(): Promise<EngineeringInfo[]> {
    const params = { phoneNumber: this.phoneNo, brand_id: BRAND_ID };
    return rowsOf(await this.ask<Rows<EngineeringInfo>>('PR_ENGINEERING_LIST', params));
  }

  async installation(row_id: string): Promise<Partial<EngineeringInfo>> {
    return (await this.ask<EngineeringInfo>('PR_ENGINEERING_INFO', { row_id })) ?? {};
  }

  private get phoneNo(): string {
    return this.session.user?.phoneNo ?? '';
  }

  /** The reply whatever its `flag`. */
  private ask<Fields>(key: ServiceUrlKey, params: ServiceParams) {
    return this.client.sendServiceRequest<Fields>(key, params).catch(() => undefined);
  }
}
