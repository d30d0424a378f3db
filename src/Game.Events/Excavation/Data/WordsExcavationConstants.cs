/*
 * Gathers the event's fixed string ids; the field controller picks between the two effects by
 * whether a hit opens the block.
 */
namespace Zarnock.Game.Events.Excavation;

public static class WordsExcavationConstants
{
    public static class Ids
    {
        public const string EventName = "WordsExcavation", CounterId = "words_excavation_counter";
    }

    public static class Effects
    {
        public const string Broken = "words_excavation_broken", Damaged = "words_excavation_damge";
    }
}
