/*
 * Offers the assistant's pages and styles as an area without calls.
 */
import type { Area } from '../areas';
import { assistantPages } from './assistant-pages';

export { generationRoutes } from './generation';

export const assistant: Area = { calls: [], pages: assistantPages, styles: ['server/assistant/assistant.css'] };
