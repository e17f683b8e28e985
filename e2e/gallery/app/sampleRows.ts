export interface SampleRow {
  id: number;
  name: string;
  city: string;
}

const names = ['Harbor Dental', 'Maple Court', 'Northside Bank', 'Oak & Ivy Offices', 'Riverside School'];
const cities = ['Portland', 'Salem', 'Eugene'];

/** Rows with the ids `first` and up, each with its id in its name. */
export function sampleRows(count: number, first = 1): SampleRow[] {
  return Array.from({ length: count }, (_, index) => {
    const id = first + index;
    return { id, name: `${names[id % names.length]} ${id}`, city: cities[id % cities.length] };
  });
}
