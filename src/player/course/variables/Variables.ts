import type { VariableRecord } from '../../../course-data/index.ts';
import { BaseCollection } from '../../base/BaseCollection.ts';
import type { BaseModel } from '../../base/BaseModel.ts';
import { events } from '../../base/events.ts';
import { extend } from '../../base/extend.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { readBits, writeBits } from '../resumeText/fields.ts';
import { isResumable } from '../resumeText/isResumable.ts';
import { Variable } from './Variable.ts';

/** The variables of one model. */
export class Variables extends BaseCollection<Variable> {
  static {
    extend(this, {
      model: Variable,
      subscriptions: { [events.player.RESET]: 'resetValues' },
    });
  }

  /** For a variable that the player needs and the course data lack. */
  addVariable(record: VariableRecord, owner: BaseModel): Variable {
    this.add({ ...record }, { parent: owner });
    return this.get(record.name) as Variable;
  }

  resetValues(): void {
    this.invoke('resetValue');
  }

  shouldGetResumeData(): boolean {
    return this.some((variable) => isResumable(variable) && variable.isWorthKeeping());
  }

  /**
   * The booleans, packed, and then the others, each in the order of the list. Texts may be cut off
   * after so many characters.
   */
  getResumeData(longestText?: number): string {
    const { booleans, others } = this.resumable();
    const bits = writeBits(booleans.map((variable) => Boolean(variable.value())));
    const texts = others.map((each) => each.getEncodedValue(longestText));
    return Chunk.create(bits) + texts.join('');
  }

  getResumeDataOrReturn(fallback: string, longestText?: number): string {
    return this.shouldGetResumeData() ? this.getResumeData(longestText) : fallback;
  }

  /** What the record says nothing of is as at the start. Gives what stands behind the record. */
  restore(text: string): string {
    for (const variable of this) {
      if (isResumable(variable) && variable.isWorthKeeping()) variable.resetValue();
    }
    return this.setResumeData(text);
  }

  /**
   * Gives what stands behind the record. A variable that it does not reach, because the course has
   * gained it since, keeps its value.
   */
  setResumeData(text: string): string {
    if (!text) return '';
    const { booleans, others } = this.resumable();
    let chunk = new Chunk(text);
    const bits = readBits(chunk.encodedString);
    booleans.forEach((variable, place) => {
      const bit = bits[place];
      if (bit !== undefined) variable.restoreValue(bit);
    });
    for (const variable of others) {
      if (!chunk.remainder) break;
      chunk = chunk.reChunk();
      variable.setEncodedValue(chunk);
    }
    return chunk.remainder;
  }

  private resumable(): { booleans: Variable[]; others: Variable[] } {
    const variables = this.filter(isResumable);
    return {
      booleans: variables.filter((variable) => variable.isBoolean()),
      others: variables.filter((variable) => !variable.isBoolean()),
    };
  }
}
