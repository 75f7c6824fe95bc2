import listed from '../src/pages.json'
import { entry, make, row, section } from './elements'
import { restart } from './phones'

const subPages = listed.subPackages.flatMap(({ root, pages }) =>
  pages.map(({ path, style }) => ({ path: `${root}/${path}`, style })),
)
const pages = [...listed.pages, ...subPages].map(({ path, style }) => ({
  path,
  title: style.navigationBarTitleText ?? '',
}))

/** Opens any page of the app. */
export function pageSection() {
  const wanted = make('input', { placeholder: '名称或路径' })
  const query = make('input', { placeholder: 'id=7&type=1' })
  const list = make('div', { className: 'pages' })
  wanted.oninput = () => {
    const found = pages.filter(({ path, title }) => `${title} ${path}`.includes(wanted.value.trim()))
    list.replaceChildren(
      ...found.map(({ path, title }) =>
        entry(title, path.replace('pages/', ''), () => restart('', `#/${path}${query.value && `?${query.value}`}`)),
      ),
    )
  }
  wanted.oninput(new InputEvent('input'))
  section('打开页面', false, row('查找', wanted), row('参数', query), list)
}
