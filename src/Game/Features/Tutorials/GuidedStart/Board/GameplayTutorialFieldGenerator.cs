/*
 * Generates a tutorial board without mechanics or event currency: both steps return a finished
 * task.
 */
using Zarnock.Game.Board;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Features.Tutorials;

public sealed class GameplayTutorialFieldGenerator(GameplayTutorialProvider provider) : DefaultFieldGenerator
{
    /// <summary>The first lesson speaks of a 7, under the Latin and the Cyrillic letter.</summary>
    public static IReadOnlyDictionary<string, int> FirstLetters { get; } = new Dictionary<string, int> { ["e"] = 7, ["е"] = 7 };

    /// <summary>
    /// At position 1, with the guided start enabled, the symbols are built from FirstLetters;
    /// everywhere else the default list applies.
    /// </summary>
    protected override List<EncryptedSymbolData> GetSymbolsList() =>
        provider.NeedHighlightCells() ? LevelData.GetSymbolsList(FirstLetters, forceUpdate: true) : base.GetSymbolsList();

    protected override Task GenerateMechanics() => Task.CompletedTask;
    protected override Task GenerateEventCurrency() => Task.CompletedTask;
}
