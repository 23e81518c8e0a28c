import { useRef, useState } from 'react';
import {
  type FulfilmentWay,
  type Order,
  OrderError,
  orderApi,
  type SlotDay,
} from '../../../member-frame/data/orders';
import { useForm } from '../../../member-frame/kit/forms/useForm';
import { useAsync } from '../../../member-frame/kit/useAsync';
import type { Position } from '../../../platform/types';
import { localPhone } from '../../../utils/phone';
import { sameContent } from '../../../utils/same';

/** The cart, and the times that the shop offers for it. */
export interface Offered {
  order: Order;
  days: SlotDay[];
}

/** The issues that can be fixed on this page. The next pages show the others. */
const OURS: readonly string[] = [
  'no_delivery',
  'pickup_only',
  'delivery_only',
  'min_order',
  'area_missing',
  'out_of_area',
  'location_missing',
  'no_pickup',
];

/** Returns the form, and the order with the price for the current choices. */
export function usePickupForm(
  offered: Offered,
  read: () => Promise<Offered | undefined>,
  onDone: () => void,
) {
  const [{ order: saved, days }, setOffered] = useState(offered);

  const form = useForm({
    name: 'pickup',
    initial: valuesOf(offered),
    check({ mode, address, contactName }) {
      const isDelivery = mode === 'delivery';
      return {
        address: isDelivery && !address.trim() && 'Add the delivery address.',
        contactName:
          !contactName.trim() &&
          `Add the name of the person ${isDelivery ? 'receiving the order' : 'collecting'}.`,
      };
    },
    async send(values) {
      const choice = {
        ...values,
        ...wayOf(values),
        address: values.address.trim(),
        contactName: values.contactName.trim(),
        contactPhone: values.contactPhone.trim(),
      };
      try {
        return (await orderApi.setFulfilment(saved.id, choice)) ?? saved;
      } catch (error) {
        if (error instanceof OrderError && error.code === 'slot_expired') await offerTimes();
        throw error;
      }
    },
    onDone,
  });

  /** Loads the times again after the chosen one has gone. Keeps what the member has typed. */
  async function offerTimes(): Promise<void> {
    const latest = await read().catch(() => undefined);
    if (!latest) return;
    setOffered(latest);
    form.field('date').onChange(latest.days[0]?.date ?? '');
    form.field('slot').onChange('');
  }

  const mode = form.field('mode').value;
  const area = form.field('area').value;
  const place = form.field('place').value;
  const hasQuoted = useRef(false);
  const quoting = useAsync(async () => {
    const fulfilment = wayOf({ mode, area, place });
    const savedWay = wayOf({ ...saved.fulfilment, place: placeOf(saved) });
    // The server may store the last choice that it priced. So after the first request, send every
    // change, even back to the saved choice.
    if (!hasQuoted.current && sameContent(fulfilment, savedWay)) return saved;
    hasQuoted.current = true;
    return orderApi.quoteFulfilment(saved.id, fulfilment);
  }, [saved, mode, area, place]);
  const order = quoting.data ?? saved;
  // If pricing fails, the issues are those of another choice. Ignore them, so that this one can be
  // saved.
  const issues = quoting.error ? [] : order.issues.filter(({ code }) => OURS.includes(code));
  return { form, order, days, issues, quoting };
}

function valuesOf({ order, days }: Offered) {
  const { address, area, date, slot, contactName, contactPhone, note } = order.fulfilment;
  const isOpen = days.some((day) => day.date === date && day.slots.includes(slot));
  return {
    mode: modeOf(order),
    address,
    area,
    place: placeOf(order),
    date: isOpen ? date : (days[0]?.date ?? ''),
    slot: isOpen ? slot : '',
    contactName,
    contactPhone: localPhone(contactPhone),
    note,
  };
}

/** Returns the saved choice, unless the shop no longer offers it. */
function modeOf({ fulfilment: { mode, options } }: Offered['order']): FulfilmentWay['mode'] {
  if (!options?.available) return 'pickup';
  return mode === 'delivery' || !options.pickupAvailable ? 'delivery' : 'pickup';
}

function placeOf({ fulfilment }: Offered['order']): Position | undefined {
  const { latitude: lat, longitude: lng } = fulfilment;
  return lat === undefined || lng === undefined ? undefined : { lat, lng };
}

interface Chosen {
  mode: FulfilmentWay['mode'];
  area: string;
  place?: Position;
}

function wayOf({ mode, area, place }: Chosen): FulfilmentWay {
  return mode === 'pickup' ? { mode } : { mode, area, latitude: place?.lat, longitude: place?.lng };
}
