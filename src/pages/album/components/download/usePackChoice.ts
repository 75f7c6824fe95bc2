import { computed, reactive, ref } from 'vue'
import type { AlbumGroup, PackContent } from '@/api/records/album'
import { packContents } from '@/lib/album/packContents'

type Group = Pick<AlbumGroup, 'id' | 'name'>

/** What of an album is to be packed: kinds of photos, most of them by group. */
export function usePackChoice(groups: () => Group[]) {
  /** Stands for the whole album where a kind has no groups. */
  const whole = [{ id: 0, name: '' }]

  const begin = () =>
    packContents.map(({ name, kinds }) => ({
      name,
      kinds: kinds.map((kind) => ({ ...kind, checkAll: false, open: false, groupIds: [] as number[] })),
    }))
  const sections = ref(begin())
  type Kind = (typeof sections.value)[number]['kinds'][number]
  const groupsOf = ({ isWhole }: Kind) => (isWhole ? whole : groups())

  return reactive({
    /** `dataType` names what is chosen in a section. */
    sections: computed(() =>
      sections.value.map(({ name, kinds }) => ({
        name,
        kinds,
        dataType: kinds.flatMap(({ checkAll, label }) => (checkAll ? label : [])).join(''),
      })),
    ),
    contents: computed((): PackContent[] =>
      sections.value
        .flatMap(({ kinds }) => kinds)
        .flatMap((kind) =>
          groupsOf(kind)
            .filter(({ id }) => kind.groupIds.includes(id))
            .map(({ id }) => ({ conditionType: kind.conditionType, groupId: id })),
        ),
    ),
    clear: () => (sections.value = begin()),
    changeCheckAll(kind: Kind) {
      kind.checkAll = !kind.checkAll
      kind.groupIds = kind.checkAll ? groupsOf(kind).map(({ id }) => id) : []
    },
    checkboxGroup(kind: Kind, { id }: Group) {
      kind.groupIds = kind.groupIds.includes(id)
        ? kind.groupIds.filter((other) => other !== id)
        : [...kind.groupIds, id]
      kind.checkAll = kind.groupIds.length > 0
    },
  })
}
