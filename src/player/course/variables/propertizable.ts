import type { VariableRecord, VariableValue } from '../../../course-data/index.ts';
import type { BaseModel } from '../../base/BaseModel.ts';
import { events } from '../../base/events.ts';
import { type Attributes, Model, type NameIn, type NameInUnknown } from '../../base/Model.ts';
import { mixin } from '../../base/mixer.ts';
import { stripPlayer } from '../../base/utils.ts';
import type { Variable } from './Variable.ts';
import type { Variables } from './Variables.ts';

/** Starting values. Under `model`: properties that start with the value of a data attribute. */
type PlayerPropNames = Attributes & { model?: Readonly<Record<string, string>> };

/** The types of the properties that start as the table says, for a model with such a record. */
export type PropsOf<Names, R = object> = Omit<Names, 'model'> &
  (Names extends { model: infer FromData }
    ? { -readonly [Name in keyof FromData]: R[FromData[Name] & keyof R] }
    : unknown);

/** `resume` is true unless it says otherwise. */
type VariableProp = Pick<VariableRecord, 'type' | 'value' | 'resume'>;

export interface ResumeOptions {
  /** Everything is recorded, not only what is meant to be resumed. */
  force?: boolean;
  /** The model goes on as it is. */
  retainState?: boolean;
  skipPostBuild?: boolean;
}

/**
 * Has player properties: what the learner changes while the course plays, in an observable record
 * beside the data. Views mirror it, and `$OnStage` in an object path reads it.
 */
export interface Propertizable<P extends object = object> {
  playerProps: Model<P>;
  playerPropNames?: PlayerPropNames;
  /** Properties that are variables of the model too. */
  variableProps?: Record<string, VariableProp>;
  /** What the resume data say of the properties. */
  resumedProps?: Attributes;

  /** Leaves variables alone. */
  prop(values: Partial<P>): this;
  prop(name: NameInUnknown<P>): unknown;
  prop<N extends NameIn<P>>(name: N): P[N];
  /** Writes the variable of that name too. Nothing as a value reads. */
  prop(name: NameInUnknown<P>, value: unknown): this;
  prop<N extends NameIn<P>>(name: N, value: P[N] | undefined): this;
  getPlayerPropsRaw(): Attributes;
  hasOwnPlayerProp(name: string): boolean;

  isVariableProp(name: string): boolean;
  getVariableProp(name: string): Variable | undefined;
  getVariableProps(): Record<string, VariableValue>;

  getStaticPlayerProps(): Attributes;
  getTransformedPropsObj(): Attributes;
  createPlayerProps(isReset?: boolean, except?: readonly string[]): Model;
  /** Back to the start. A property without a starting value stays as it is. */
  resetProps(): this;
  resetPropsExcept(names: readonly (NameIn<P> | NameInUnknown<P>)[]): this;

  prepareResumeData(options?: ResumeOptions): this;
  onBeforeResumeBuilt(options: ResumeOptions): void;
  onAfterResumeBuilt(retainState?: boolean): void;
}

interface Self extends BaseModel, Propertizable {
  variables(): Variables;
  buildResumeData?(isForced?: boolean): unknown;
}

export const propertizable = mixin<Self>({
  init() {
    this.playerProps = new Model();
    for (const name in this.variableProps) {
      const record = { kind: 'variable', name, ...this.variableProps[name] } as VariableRecord;
      this.variables().addVariable(record, this);
    }
    this.createPlayerProps();
    this.once(events.data.UPDATED, () => this.createPlayerProps());
  },

  prop(first: string | Attributes, value?: unknown) {
    if (typeof first !== 'string') this.playerProps.set(first);
    else if (value === undefined) return this.playerProps.get(first);
    else {
      this.playerProps.set(first, value);
      this.getVariableProp(first)?.value(value as VariableValue);
    }
    return this;
  },

  getPlayerPropsRaw() {
    return this.playerProps.toJSON();
  },

  hasOwnPlayerProp(name: string) {
    return name in this.playerProps.attributes;
  },

  isVariableProp(name: string) {
    return this.variableProps !== undefined && name in this.variableProps;
  },

  getVariableProp(name: string) {
    return this.isVariableProp(name) ? this.variables().get(name) : undefined;
  },

  getVariableProps() {
    const names = Object.keys(this.variableProps ?? {});
    return Object.fromEntries(names.map((name) => [name, this.getVariableProp(name)?.value()]));
  },

  getStaticPlayerProps() {
    const { id, absoluteId, parent } = this;
    return { Id: id, AbsoluteId: stripPlayer(absoluteId ?? ''), parent };
  },

  getTransformedPropsObj() {
    const { template, fromData } = startOf(this.playerPropNames);
    const props: Attributes = { ...template };
    for (const [name, attribute] of fromData) props[name] = this.get(attribute);
    for (const name in this.variableProps) props[name] = this.getVariableProp(name)?.value();
    return props;
  },

  createPlayerProps(isReset = false, except: readonly string[] = []) {
    const props = Object.assign(this.getTransformedPropsObj(), this.getStaticPlayerProps());
    if (!isReset) Object.assign(props, this.resumedProps);
    const { attributes } = this.playerProps;
    // Not deleted: a record that has lost a field is slow ever after.
    for (const name of except) if (name in props) props[name] = attributes[name];
    if ('Id' in attributes) this.playerProps.set(props);
    else this.playerProps.attributes = props;
    return this.playerProps;
  },

  resetProps() {
    return this.resetPropsExcept([]);
  },

  resetPropsExcept(names: readonly string[]) {
    this.createPlayerProps(true, names);
    return this;
  },

  prepareResumeData(options: ResumeOptions = {}) {
    this.onBeforeResumeBuilt(options);
    this.buildResumeData?.(options.force);
    if (!options.skipPostBuild) this.onAfterResumeBuilt(options.retainState);
    return this;
  },

  onBeforeResumeBuilt() {},
  onAfterResumeBuilt() {},
});

interface Start {
  /** Every property of the class, so that all its records have one shape. */
  template: Attributes;
  fromData: [name: string, attribute: string][];
}

const starts = new WeakMap<PlayerPropNames, Start>();
const NO_NAMES: PlayerPropNames = {};

/** Worked out once for a class: a slide makes hundreds of these records. */
function startOf(names = NO_NAMES): Start {
  let start = starts.get(names);
  if (!start) {
    const { model = {}, ...defaults } = names;
    const fromData = Object.entries(model);
    const unset = Object.fromEntries(fromData.map(([name]) => [name, undefined]));
    const template = { ...unset, ...defaults, Id: undefined, AbsoluteId: '', parent: undefined };
    start = { template, fromData };
    starts.set(names, start);
  }
  return start;
}
