import { lineOf } from './measurement';
import { measureWidgetFrames } from './widget-frames';

/** Each measures one area. Name some on the command line to run only those. */
const AREAS = { 'widget-frames': measureWidgetFrames };

const chosen = process.argv.slice(2);

for (const [area, measure] of Object.entries(AREAS)) {
  if (chosen.length && !chosen.includes(area)) continue;
  console.log(`\n${area}`);
  for (const measurement of await measure()) console.log(`  ${lineOf(measurement)}`);
}
