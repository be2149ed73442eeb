/** What a new homework is good for, where a teacher may take its form for an upload. */
export const afterCreating = '创建作业后可批量上传、自动识别、分发作业'
