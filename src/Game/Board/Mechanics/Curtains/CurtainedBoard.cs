using Zarnock.Engine;
using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

/// <summary>What both kinds of curtain do with a board.</summary>
static class CurtainedBoard
{
    extension(BaseFieldController field)
    {
        /// <summary>A word carries one curtain or one set of keys. A level that asks for more, or for a word that it lacks, is told and goes without.</summary>
        public WordController? FindBareWord(int index)
        {
            if (field.GetWordsControllers().ElementAtOrDefault(index) is { CurtainWidget: null } word) return word;
            Log.Error($"The curtains of level {field.LevelId} want word {index}, which is missing or taken.");
            return null;
        }

        /// <summary>
        /// A curtain has opened, and there may have been nothing else left to select. An empty cell stays selected: its letter may be on its way, and
        /// would be a mistake in the next one.
        /// </summary>
        public void GoOnBehindCurtain()
        {
            if (field.PrimarySelectedCell?.IsSelectable() != true) field.SelectNextEmptyCell();
            field.WriteNamed();
        }
    }
}
