--- For an object with a TextMesh "words" below it: these appear in the player's language.
return function()
  return LuaBehaviour {
    scriptShortPath = "GameLogic/Scene/Sign", luaVals = (use "UI/page").Values { words = "words:TextMesh" },
  }
end
