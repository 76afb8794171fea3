/** For editions that want to know: a questionnaire's page was opened. */
export function onSurveyOpened(_activityId: string): void {}

/** For editions that want to know: the player came back after that many milliseconds. */
export function onAppActivate(_awayMs: number): void {}
