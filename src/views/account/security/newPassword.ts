/** What is wrong with a change of password, if anything. */
export function passwordProblem(old: string, password: string, repeated: string) {
  // The order decides which message is shown, since only the first broken rule is reported: "Ab 1"
  // is too short as well, but is told about its space. Checks for empty fields therefore precede
  // those on the content.
  const rules: [broken: boolean, message: string][] = [
    [!old, '请输入原密码'],
    [!password, '请输入新密码'],
    [/\s/.test(password), '密码不能有空格'],
    [password.length < 8 || password.length > 16, '密码长度应该在8～16位之间'],
    [
      ![/[a-z]/, /[A-Z]/, /\d/].every((kind) => kind.test(password)),
      '密码必须包含大小写字母和数字，长度为8~16位',
    ],
    [!repeated, '请再次输入新密码'],
    [password !== repeated, '两次输入的密码不一致'],
    [password === old, '新密码不能与原密码相同'],
  ]
  return rules.find(([broken]) => broken)?.[1]
}
