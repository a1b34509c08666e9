/*
 * Installs the page layer, and nothing else, as soon as the script runs.
 */
import { installPageLayer } from '../loader/page-layer';

installPageLayer();
