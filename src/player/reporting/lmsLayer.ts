/** The functions of the page's LMS communication layer that the player calls. */
export interface LmsLayer {
  Start(): void;
  IsLoaded?(): boolean;
  GetDataChunk(): string;
  SetDataChunk(text: string): boolean;
  CommitData(): boolean;
  SetScore(score: number, max: number, min: number): boolean;
  SetReachedEnd(): boolean;
  ResetStatus(): boolean;
  SetFailed(): boolean;
  SetPassed(): boolean;
  ConcedeControl(): boolean;
  Unload(): boolean;
  /** Milliseconds between two savings, as text: the settings are edited by hand. */
  FORCED_COMMIT_TIME?: string;
}
