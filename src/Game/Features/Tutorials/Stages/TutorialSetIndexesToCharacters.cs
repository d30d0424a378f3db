namespace Zarnock.Game.Features.Tutorials;

/// <param name="Letter">In lower case.</param>
public sealed record TutorialIndexData(string Letter, int Index);

/// <summary>Gives some letters the numbers that the lesson speaks of, and the others new ones.</summary>
public sealed class TutorialSetIndexesToCharacters : InstantTutorialStage
{
    internal List<TutorialIndexData> m_tutorialIndexDataList = [];

    protected override void Apply()
    {
        var pinned = m_tutorialIndexDataList.DistinctBy(data => data.Letter).ToDictionary(data => data.Letter, data => data.Index);
        foreach (var (cell, symbol) in Cells.Zip(FieldController?.LevelData?.GetSymbolsList(pinned, forceUpdate: true) ?? []))
            cell.UpdateEncryptedSymbolData(symbol);
    }
}
