ConfLanguage = {
  keys = {1, 2},

  [1] = {id = 1, text = "English", short_name = "en"},
  [2] = {id = 2, text = "中文", short_name = "cn"},
}
