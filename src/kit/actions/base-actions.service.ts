import { Injectable, inject } from '@angular/core';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ELEMENT_ACTIONS, type ElementAction, findAction } from '../../shared/actions';
import { Logger } from '../../shared/logger';
import { jsonText } from '../../shared/plain-data';
import { type ActionRequest, fieldsOf, performInTurn } from '../../shared/action-chain';
import { latePost } from './late-post';
import type { PostToUrlParams } from './post-to-url';

/** What an action does. Without an answer, the next action of a chain gets this one's parameters. */
export type ActionOperation = (params: never, widgetName?: string) => unknown;

/**
 * The actions as the screens of frames and of the phone app perform them: by name, with a promise of the outcome. Here
 * are those that are the same everywhere. Each setting registers the others: `WidgetActionsService` for frames on
 * merchants' sites, the phone app its own.
 */
@Injectable()
export class BaseActionsService {
  private readonly vornNet = inject(VornNetService);
  private readonly definitions: ElementAction[] = [...ELEMENT_ACTIONS];
  readonly operations = new Map<string, ActionOperation>([
    [
      'performNestedActions',
      (params: { readonly actions?: readonly ActionRequest[] }) => this.performNestedActions(params),
    ],
    ['postToURL', (params: PostToUrlParams) => this.postToURL(params)],
    ['noAction', (params: object) => this.noAction(params)],
  ]);

  defineAction(name: string, title: string, aliases: readonly string[]): void {
    this.definitions.push({ name, title, aliases });
  }

  getAllActions(): readonly ElementAction[] {
    return this.definitions;
  }

  /** Puts another operation in the place of the action's present one. Only defined actions can be performed. */
  registerAction(name: string, operation: ActionOperation): void {
    this.operations.set(name, operation);
  }

  async performAction(nameOrAlias: string, params?: object | null, widgetName?: string): Promise<unknown> {
    const action = findAction(nameOrAlias, this.definitions);
    const operation = action && this.operations.get(action.name);
    if (!action) Logger.error(`Received unknown action ${nameOrAlias}, with params ${jsonText(params)}`);
    else if (!operation) Logger.log(`The action ${action.name} can't be performed in this page`);
    else Logger.debug('performing the action: ', action.name, params);
    return operation?.(params as never, widgetName) ?? (params && fieldsOf(params));
  }

  /** Performs actions one after the other. Each gets the fields of the one before beneath its own parameters. */
  performActions(actions?: readonly ActionRequest[] | null): Promise<object> {
    return performInTurn(actions, (type, params) => this.performAction(type, params));
  }

  performNestedActions(params?: { readonly actions?: readonly ActionRequest[] | null } | null): Promise<object> {
    return this.performActions(params?.actions);
  }

  postToURL(params: PostToUrlParams): Promise<object> {
    return latePost(params, {
      post: (path, body) => this.vornNet.postJSON(path, body),
      showError: (message) => void this.performAction('showMessage', { type: 'error', message }),
    });
  }

  noAction(params: object): object {
    return fieldsOf(params);
  }
}
