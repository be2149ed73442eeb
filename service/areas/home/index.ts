/*
 * Declares the area behind the home page, with the routes for tiles and marketing and two
 * ready-made HTML pages.
 */
import { defineArea } from '@service/school/area'
import { kingKongRoutes } from './kingKongRoutes'
import { marketingRoutes } from './marketingRoutes'

/**
 * The paths of web pages leave out the /h5 with which tiles address them.
 */
export default defineArea({
  routes: [...kingKongRoutes, ...marketingRoutes],
  webPages: [
    {
      path: '/pages/guide/index',
      title: '使用指南',
      file: new URL('./webPages/guide.html', import.meta.url),
    },
    {
      path: '/pages/activity/index',
      title: '用一节课，讲好一次作文',
      file: new URL('./webPages/activity.html', import.meta.url),
    },
  ],
})
