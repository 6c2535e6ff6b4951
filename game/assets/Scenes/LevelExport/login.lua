-- The door, to which the heroes come back with whoever has joined on the way.
return Object "login" {
  use "scene/login",
  (use "scene/guests")(nil, {
    {"dally", 4.6, -0.9, 92}, {"linden", 4.4, 2, 84}, {"gable", 9.6, -0.5, 94}, {"velvet", 7.8, 1.2, 88}, {"duchess", 7.2, -1.7, 90},
    {"snuffer_awake", 3.8, 3.9, 92},
  }),
}
