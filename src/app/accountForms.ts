/** Pages that load together, since nearly all of their code is the same. What two pages share would load with the first one. */
export { AccountOpeningScreen } from './CreateAccount';
export { RiskAssessmentScreen } from './RiskAssessment';
