/** The settings page, on its tab for essays. */
export const essaySettingsAddress = '/pages/my/config/index?mode=0'
