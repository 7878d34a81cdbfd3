/**
 * Both pages are in one chunk, since they share nearly all of their code. With a chunk for each, the bundler would move
 * the shared code into the main bundle.
 */
export { AccountOpeningScreen } from './CreateAccount';
export { RiskAssessmentScreen } from './RiskAssessment';
