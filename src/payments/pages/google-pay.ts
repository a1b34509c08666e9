/*
 * Starts the frame on load; openGooglePayFrame() logs failures itself.
 */
import { openGooglePayFrame } from './google-pay-frame';

void openGooglePayFrame();
