import listed from '../src/pages.json'
import { make, row, section } from './elements'
import { restart } from './phones'

const written = Object.keys(import.meta.glob('../src/pages/**/*.vue'))
const subPages = listed.subPackages.flatMap(({ root, pages }) =>
  pages.map(({ path, style }) => ({ path: `${root}/${path}`, style })),
)
const pages = [...listed.pages, ...subPages]
  .map(({ path, style }) => ({
    path,
    title: style.navigationBarTitleText ?? '',
    isWritten: written.includes(`../src/${path}.vue`),
  }))
  .sort((one, other) => Number(other.isWritten) - Number(one.isWritten))

/** Opens any page of the app, written ones first. */
export function pageSection() {
  const wanted = make('input', { placeholder: '名称或路径' })
  const query = make('input', { placeholder: 'id=7&type=1' })
  const list = make('div', { className: 'pages' })
  wanted.oninput = () => {
    const found = pages.filter(({ path, title }) => `${title} ${path}`.includes(wanted.value.trim()))
    list.replaceChildren(
      ...found.map(({ path, title, isWritten }) =>
        make(
          'button',
          {
            className: isWritten ? 'page' : 'page unwritten',
            onclick: () => restart('', `#/${path}${query.value && `?${query.value}`}`),
          },
          title,
          make('small', {}, path.replace('pages/', '')),
        ),
      ),
    )
  }
  wanted.oninput(new InputEvent('input'))
  section('打开页面', true, row('查找', wanted), row('参数', query), list)
}
