import { Injectable, inject } from '@angular/core';
import type { NodeRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { Logger } from '../../shared/logger';

/** Tells the store what of its content was seen and clicked. */
@Injectable({ providedIn: 'root' })
export class NodeReports {
  private readonly vornNet = inject(VornNetService);

  readonly viewed = (node: NodeRecord, params?: object) => this.report('node_viewed', node, params);
  readonly clicked = (node: NodeRecord, params?: object) => this.report('node_clicked', node, params);

  /** Nobody waits for the answer, and a lost report must not keep the shopper from where the node leads. */
  private report(event: string, { type: node_type, params }: NodeRecord, node_params: object = params): void {
    try {
      this.vornNet.sendEventStat('ContainersWidget', event, { node_type, node_params });
    } catch (failure) {
      Logger.log('Failed tracking node click', failure);
    }
  }
}
