import { Injectable, inject } from '@angular/core';
import type { EngineeringInfo, ProjectInfo } from '../../core/records/service-information';
import type { Rows } from '../../core/records/service-order';
import type { ServiceUrlKey } from '../requests/servicer-uls';
import { Session } from '../session/session';
import { rowsOf } from './service-order';
import { BRAND_ID, ServiceOrderClient, type ServiceParams, outcomeOf } from './service-order-client';

/** The user's products and their installations. Of what cannot be read nothing comes back, and nothing is said. */
@Injectable({ providedIn: 'root' })
export class Products {
  private readonly client = inject(ServiceOrderClient);
  private readonly session = inject(Session);

  list(): Promise<ProjectInfo[] | undefined> {
    return this.rows('PROJECT_LIST', { row_id: '', phones: this.phoneNo, brand_id: BRAND_ID });
  }

  async byNumber(row_id: string): Promise<ProjectInfo | undefined> {
    const params = { row_id, phones: '', serial_no: '', brand_id: BRAND_ID };
    return (await this.rows<ProjectInfo>('PROJECT_INFO', params))?.[0];
  }

  async bySerialNumber(serial_no: string): Promise<ProjectInfo | undefined> {
    const params = { row_id: '', phones: '', serial_no, brand_id: BRAND_ID };
    return rowsOf(await this.client.read<Rows<ProjectInfo>>('PROJECT_INFO', params))[0];
  }

  installations(): Promise<EngineeringInfo[] | undefined> {
    return this.rows('PR_ENGINEERING_LIST', { phoneNumber: this.phoneNo, brand_id: BRAND_ID });
  }

  async installation(row_id: string): Promise<Partial<EngineeringInfo> | undefined> {
    const reply = await this.ask<EngineeringInfo>('PR_ENGINEERING_INFO', { row_id });
    return reply?.row_id ? reply : undefined;
  }

  private get phoneNo(): string {
    return this.session.user?.phoneNo ?? '';
  }

  /** A reply that is no success may still bring rows. */
  private async rows<Row>(key: ServiceUrlKey, params: ServiceParams): Promise<Row[] | undefined> {
    const reply = await this.ask<Rows<Row>>(key, params);
    const wasRead = reply && (Array.isArray(reply.data) || outcomeOf(reply) === 'done');
    return wasRead ? rowsOf(reply) : undefined;
  }

  /** The reply whatever its `flag`. */
  private ask<Fields>(key: ServiceUrlKey, params: ServiceParams) {
    return this.client.sendServiceRequest<Fields>(key, params).catch(() => undefined);
  }
}
