import type { Tab } from '@/platform/pages'

export const tabs: Tab[] = [
  {
    path: 'pages/index/index',
    text: '首页',
    icon: '/static/image/tabbar/home.png',
    selectedIcon: '/static/image/tabbar/home-select.png',
  },
  {
    path: 'pages/homework/index',
    text: '作业',
    icon: '/static/image/tabbar/homework.png',
    selectedIcon: '/static/image/tabbar/homework-select.png',
  },
  {
    path: 'pages/class/index',
    text: '班级',
    icon: '/static/image/tabbar/class.png',
    selectedIcon: '/static/image/tabbar/class-select.png',
  },
  {
    path: 'pages/my/index',
    text: '我的',
    icon: '/static/image/tabbar/my.png',
    selectedIcon: '/static/image/tabbar/my-select.png',
  },
]
