/** What players shout over somebody they have killed: first those who were after him, then all others. */
const shouts = [
  '{name}，你我恩怨，今日两清！',
  '追了千里，总算追上你了，{name}！',
  '{name}，血债血偿，天经地义！',
  '天网恢恢，{name}，你逃不掉的！',
  '{name}，下辈子做个好人！',
  '{name}，承让了！',
  '{name}，江湖路远，先走一步吧！',
  '{name}，回去再练十年！',
  '{name}，这一招，你没见过吧？',
  '挡我者，便是{name}的下场！',
]

export default Object.fromEntries(shouts.map((desc, at) => [at + 1, { id: at + 1, desc }]))
