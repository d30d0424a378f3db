namespace Zarnock.Game.Events.Excavation;

/// <summary>The stages of an event in one language, in the order in which they are dug.</summary>
public sealed class WordsExcavationStagesData
{
    public List<WordsExcavationFieldData> StagesData { get; set; } = [];
}
