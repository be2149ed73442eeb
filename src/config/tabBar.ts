/*
 * Lists the tabs in their order, each with its page, label and two pictures, for `startPages` to
 * receive at the start.
 */
import type { Tab } from '@/platform/pages'
// Small files become part of the script: eight requests less before the first screen.
import classIcon from './tabIcons/class.png'
import classSelected from './tabIcons/class-select.png'
import home from './tabIcons/home.png'
import homeSelected from './tabIcons/home-select.png'
import homework from './tabIcons/homework.png'
import homeworkSelected from './tabIcons/homework-select.png'
import my from './tabIcons/my.png'
import mySelected from './tabIcons/my-select.png'

/**
 * Paths have no leading "/", as in the route table. The search for full addresses in the routes
 * test needs that slash, so it doesn't cover these.
 */
export const tabs: Tab[] = [
  { path: 'pages/index/index', text: '首页', icon: home, selectedIcon: homeSelected },
  { path: 'pages/homework/index', text: '作业', icon: homework, selectedIcon: homeworkSelected },
  { path: 'pages/class/index', text: '班级', icon: classIcon, selectedIcon: classSelected },
  { path: 'pages/my/index', text: '我的', icon: my, selectedIcon: mySelected },
]
