/*
 * Checks the player properties that `propertizable` gives a model, on a dial whose properties
 * start from class defaults, a data attribute, a variable or nothing at all. Every test opens a
 * dial of its own and reads its record back, after writes, a reset or a data update where those
 * matter.
 */
import { expect, it, vi } from 'vitest';
import { BaseModel } from '../../base/BaseModel.ts';
import { events } from '../../base/events.ts';
import { type Accessor, extend } from '../../base/extend.ts';
import { type Propertizable, propertizable } from './propertizable.ts';
import { Variables } from './Variables.ts';

interface DialProps {
  Enabled: boolean;
  ObjectState: string;
  Alpha: number;
  Angle: number;
  Index: number;
}

interface Dial extends Propertizable<DialProps> {
  variables: Accessor<Variables>;
}

class Dial extends BaseModel {
  static {
    extend(this, {
      mixins: [propertizable],
      associations: { variables: Variables },
      playerPropNames: { Enabled: true, ObjectState: '_default', model: { Alpha: 'alpha' } },
      variableProps: { Angle: { type: 'number', value: -1 } },
    });
  }
}

const openDial = () =>
  new Dial({ id: 'dial', alpha: 80 }, { parent: new BaseModel({ id: '_player' }) });

it('starts with what the class, the data and the variables say', () => {
  const dial = openDial();
  expect(dial.getPlayerPropsRaw()).toEqual({
    Id: 'dial',
    AbsoluteId: 'dial',
    parent: dial.parent,
    Enabled: true,
    ObjectState: '_default',
    Alpha: 80,
    Angle: -1,
  });
});

it('writes a property and its variable, and tells of changes only', () => {
  const dial = openDial();
  const changed = vi.fn();
  dial.playerProps.on('change:Angle', changed);
  dial.prop('Angle', -1);
  expect(changed).not.toHaveBeenCalled();
  dial.prop('Angle', 30);
  expect(changed).toHaveBeenCalledOnce();
  expect(dial.variables().get('Angle')?.value()).toBe(30);
  // The object form sets the record alone, so the property becomes 60 while the variable keeps 30.
  dial.prop({ Angle: 60 });
  expect(dial.variables().get('Angle')?.value()).toBe(30);
  expect(dial.prop('Angle', undefined)).toBe(60);
});

it('goes back to the start, but for what is excepted and what has none', () => {
  const dial = openDial();
  dial.resumedProps = { ObjectState: 'Resumed' };
  dial.prop({ Enabled: false, ObjectState: 'Hover', Index: 4 }).prop('Angle', 30);
  // Angle goes back to what its variable holds now, 30, and not to the declared -1. Index is in no
  // starting table, so its 4 is left alone. A reset passes over `resumedProps`.
  dial.resetPropsExcept(['Enabled']);
  expect(dial.getPlayerPropsRaw()).toMatchObject({
    Enabled: false,
    ObjectState: '_default',
    Index: 4,
    Angle: 30,
  });
});

it('takes new data in, and what the resume data say of it', () => {
  const dial = openDial();
  dial.resumedProps = { ObjectState: 'Resumed' };
  dial.set({ alpha: 50 });
  // The record is built anew on this event: Alpha is read from the data again, then `resumedProps`
  // is laid over the defaults.
  dial.trigger(events.data.UPDATED);
  expect(dial.prop('Alpha')).toBe(50);
  expect(dial.prop('ObjectState')).toBe('Resumed');
});
