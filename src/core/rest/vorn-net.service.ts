import { Injectable } from '@angular/core';
import { RequestRoad } from './request-road';

/** The platform's server, as every element and service reaches it. */
@Injectable({ providedIn: 'root' })
export class VornNetService extends RequestRoad {}
