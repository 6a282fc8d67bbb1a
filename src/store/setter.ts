/** Makes the actions that only set one field of a store: `MU_set_name: set('name')`. */
export const setterOf =
  <State>() =>
  <Field extends keyof State>(field: Field) =>
    function (this: State, value: State[Field]) {
      this[field] = value
    }
