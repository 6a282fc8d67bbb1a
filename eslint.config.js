import { defineConfig } from 'eslint/config'
import vue from 'eslint-plugin-vue'
import tseslint from 'typescript-eslint'

// oxlint reads scripts and finds cycles; ESLint adds what only it sees in Vue files.
export default defineConfig({
  files: ['src/**/*.vue'],
  extends: [vue.configs['flat/essential']],
  plugins: { '@typescript-eslint': tseslint.plugin },
  languageOptions: {
    parserOptions: { parser: tseslint.parser, projectService: true, extraFileExtensions: ['.vue'] },
  },
  rules: {
    '@typescript-eslint/no-floating-promises': 'error',
    '@typescript-eslint/no-misused-promises': 'error',
    'vue/eqeqeq': 'error',
    'vue/no-v-html': 'error',
    'vue/no-unused-refs': 'error',
  },
})
