/*
 * Runs the chosen benchmark areas one after another on a shared stage and prints a line for each
 * measurement below a common heading. An area's lines appear once it has finished as a whole.
 */
import { measureCards } from './cards';
import { HEADING, lineOf } from './measurement';
import { measureServices } from './services';
import { measureSlowLine } from './slow-line';
import { withStage } from './stage';
import { measureStart } from './start';
import { measureSuggestions } from './suggestions';
import { measureWidgetFrames } from './widget-frames';

/** Each measures one area. Name some on the command line to run only those. */
const AREAS = {
  cards: measureCards,
  start: measureStart,
  services: measureServices,
  suggestions: measureSuggestions,
  frames: measureWidgetFrames,
  'slow-line': measureSlowLine,
};

/**
 * With no names all areas run; they keep the order of the table, not that of the command line.
 */
const chosen = process.argv.slice(2);

await withStage(async (stage) => {
  console.log(`\n${HEADING}`);
  for (const [area, measure] of Object.entries(AREAS)) {
    if (chosen.length && !chosen.includes(area)) continue;
    try {
      for (const measurement of await measure(stage)) console.log(lineOf(measurement));
    } catch (failure) {
      // The others are still worth knowing.
      console.error(`  ${area} could not be measured:`, failure);
      // Lets the remaining areas run and still ends the process with a failure.
      process.exitCode = 1;
    }
  }
});
