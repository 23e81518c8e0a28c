import { useRef, useState } from 'react';
import {
  type FulfilmentWay,
  type Order,
  OrderError,
  orderApi,
  type SlotDay,
} from '@/member-frame/data/orders';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { useAsync } from '@/member-frame/kit/useAsync';
import type { Position } from '@/platform/types';
import { localPhone } from '@/utils/phone';
import { sameContent } from '@/utils/same';

/** The cart, and the times that the shop offers for it. */
export interface PickupData {
  order: Order;
  days: SlotDay[];
}

/** The issues that can be fixed on this page. The next pages show the others. */
const FIXABLE: readonly string[] = [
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
  pickupData: PickupData,
  read: () => Promise<PickupData | undefined>,
  onDone: () => void,
) {
  const [{ order: savedOrder, days }, setPickupData] = useState(pickupData);

  const form = useForm({
    name: 'pickup',
    initial: valuesOf(pickupData),
    check({ mode, address, contactName }) {
      const isDelivery = mode === 'delivery';
      return {
        address: isDelivery && !address && 'Add the delivery address.',
        contactName:
          !contactName &&
          `Add the name of the person ${isDelivery ? 'receiving the order' : 'collecting'}.`,
      };
    },
    async send(values) {
      const choice = { ...values, ...wayOf(values) };
      try {
        return (await orderApi.setFulfilment(savedOrder.id, choice)) ?? savedOrder;
      } catch (error) {
        if (error instanceof OrderError && error.code === 'slot_expired') await reloadTimes();
        throw error;
      }
    },
    onDone,
  });

  /** Loads the times again after the chosen one has gone. Keeps what the member has typed. */
  async function reloadTimes(): Promise<void> {
    const latest = await read().catch(() => undefined);
    if (!latest) return;
    setPickupData(latest);
    form.field('date').onChange(latest.days[0]?.date ?? '');
    form.field('slot').onChange('');
  }

  const mode = form.field('mode').value;
  const area = form.field('area').value;
  const place = form.field('place').value;
  const hasQuoted = useRef(false);
  const quoting = useAsync(async () => {
    const fulfilment = wayOf({ mode, area, place });
    const savedWay = wayOf({ ...savedOrder.fulfilment, place: placeOf(savedOrder) });
    // The server may store the last choice that it priced. So after the first request, send every
    // change, even back to the saved choice.
    if (!hasQuoted.current && sameContent(fulfilment, savedWay)) return savedOrder;
    hasQuoted.current = true;
    return orderApi.quoteFulfilment(savedOrder.id, fulfilment);
  }, [savedOrder, mode, area, place]);
  const order = quoting.data ?? savedOrder;
  // If pricing fails, the issues are those of another choice. Ignore them, so that this one can be
  // saved.
  const issues = quoting.error ? [] : order.issues.filter(({ code }) => FIXABLE.includes(code));
  return { form, order, days, issues, quoting };
}

function valuesOf({ order, days }: PickupData) {
  const { address, area, date, slot, contactName, contactPhone, note } = order.fulfilment;
  const isAvailable = days.some((day) => day.date === date && day.slots.includes(slot));
  return {
    mode: modeOf(order),
    address,
    area,
    place: placeOf(order),
    date: isAvailable ? date : (days[0]?.date ?? ''),
    slot: isAvailable ? slot : '',
    contactName,
    contactPhone: localPhone(contactPhone),
    note,
  };
}

/** Returns the saved choice, unless the shop no longer offers it. */
function modeOf({ fulfilment: { mode, options } }: PickupData['order']): FulfilmentWay['mode'] {
  if (!options?.available) return 'pickup';
  return mode === 'delivery' || !options.pickupAvailable ? 'delivery' : 'pickup';
}

function placeOf({ fulfilment }: PickupData['order']): Position | undefined {
  const { latitude: lat, longitude: lng } = fulfilment;
  return lat === undefined || lng === undefined ? undefined : { lat, lng };
}

interface PickupChoice {
  mode: FulfilmentWay['mode'];
  area: string;
  place?: Position;
}

function wayOf({ mode, area, place }: PickupChoice): FulfilmentWay {
  return mode === 'pickup' ? { mode } : { mode, area, latitude: place?.lat, longitude: place?.lng };
}
