/*
 * Turns the parameters of curtain tags into covered words and uncovers them as letters are found.
 * GenerateMechanics has to run first: it stores the field controller that the later steps use,
 * then places curtains either from the save or from the parsed parameters. After a move,
 * MechanicProcess matches the symbol indexes of completed cells against the locked indexes of the
 * curtains and leaves the unlocking to the animation controller, which gets OnOpened as a
 * callback. DeInitialize gives the widgets back and resets the analytics.
 */
using System.Text.RegularExpressions;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

/// <summary>A covered word, by its place on the board, and the numbers that it waits for.</summary>
public sealed record NumericWordCurtainData(int WordIndex, List<int> UnlockIndexesList);

/// <summary>Curtains that wait for letters: <c>[2-ae]</c> covers word 2 until an "a" and an "e" are found anywhere. The player sees their numbers.</summary>
public sealed partial class WordNumericCurtainGenerator(
    NodePool<NumericWordCurtainWidget> pool, WordCurtainFlyAnimationController flyAnimationController, CurtainAnalyticsEventParametersProvider analyticsProvider)
    : IWordCurtainGenerator
{
    /// <summary>Those that are open stay here, unseen, and so go on being saved.</summary>
    readonly SpawnedViews<NumericWordCurtainWidget> m_curtains = new(pool);
    BaseFieldController m_fieldController = null!;
    int m_curtainsOpened;

    /// <summary>
    /// Anything that does not fit is passed over: "[2-ae]" gives 2 and "ae", while "[2-AE]" or
    /// "[2-]" gives nothing.
    /// </summary>
    [GeneratedRegex(@"\[(\d+)-([a-z]+)\]")]
    private static partial Regex ParsingPattern { get; }

    /// <summary>The covered words, by their places, and the letters that open them.</summary>
    public static IEnumerable<(int WordIndex, string Letters)> ParseParameters(string parameters)
    {
        // The pattern allows a number too long for an int, so TryParse drops such a curtain where
        // Parse would throw.
        foreach (Match curtain in ParsingPattern.Matches(parameters))
            if (int.TryParse(curtain.Groups[1].ValueSpan, out var word)) yield return (word, curtain.Groups[2].Value);
    }

    /// <summary>No curtain waits for a letter that there is no cell left to find, or for one letter twice.</summary>
    public static List<NumericWordCurtainData> ParseData(string parameters, List<EncryptedSymbolData> symbols, BaseFieldController fieldController)
    {
        List<NumericWordCurtainData> curtains = [];
        foreach (var (word, letters) in ParseParameters(parameters))
        {
            // With "[2-aab]", where "a" has index 5 and the last "b" is already found, the list is
            // just [5]. A letter that the level's symbols lack, or whose index is negative, is
            // left out too.
            List<int> numbers = [.. from letter in letters.Distinct()
                                    let symbol = symbols.Find(symbol => symbol.Symbol == letter.ToString())
                                    where symbol is { Index: >= 0 } && IsToBeFound(symbol.Symbol)
                                    select symbol.Index];
            // A curtain without numbers could not be opened by any move, so the word stays bare.
            if (numbers.Count > 0) curtains.Add(new(word, numbers));
        }
        return curtains;

        bool IsToBeFound(string letter) =>
            fieldController.GetCellControllers().Exists(cell => cell.Data.SymbolData.ResultValue == letter && !cell.IsLongWordCell && !cell.IsCompleted());
    }

    public async Task GenerateMechanics(string parameters, BaseFieldController fieldController, List<WordCurtainSaveData>? saveDataList)
    {
        m_fieldController = fieldController;
        // Saved curtains win over the parameters; a null or empty list means that the parameters
        // are parsed afresh. Progress is set after Place, because Place first fills the widget
        // with its numbers.
        if (saveDataList is { Count: > 0 })
            foreach (var saved in saveDataList) Place(new(saved.Index, saved.SymbolIndexesList))?.SetUnlockIndexes(saved.CompletedIndexesList);
        else
            foreach (var curtain in ParseData(parameters, fieldController.LevelData!.GetSymbolsList(), fieldController)) Place(curtain);

        // Counts curtains that the save brought back open, so that OnOpened goes on from there and
        // not from zero.
        m_curtainsOpened = m_curtains.Views.Count(static curtain => curtain.IsUnlocked);
        analyticsProvider.SetData("code", m_curtains.Views.Count, m_curtainsOpened);
        await Wait.EndOfFrame();
    }

    public void MechanicProcess(EndMoveData endMoveData)
    {
        foreach (var cell in endMoveData.CellsInvolvedInThisMove)
        {
            if (!cell.IsCompleted() || cell.Data.EncryptedSymbolData is not { } symbol) continue;
            // One letter may be awaited by several curtains, so a cell starts an animation for
            // each that still has its index locked.
            foreach (var curtain in m_curtains.Views)
                if (curtain.HasLockedIndex(symbol.Index))
                    flyAnimationController.PlayNumericUnlockAnimation(cell, curtain, () => m_fieldController.FocusOnCell(curtain.WordController!.Cells[0]), OnOpened);
        }
    }

    public void DeInitialize()
    {
        analyticsProvider.ResetData();
        // The widgets are released from their words before the pool takes them back.
        foreach (var curtain in m_curtains.Views) curtain.DeInitialize();
        m_curtains.DespawnAll();
        flyAnimationController.DeInitialize();
        m_fieldController = null!;
    }

    NumericWordCurtainWidget? Place(NumericWordCurtainData data)
    {
        // The word is looked up before a widget is spawned, so a failed lookup takes nothing from
        // the pool.
        if (m_fieldController.FindBareWord(data.WordIndex) is not { } word) return null;
        var curtain = m_curtains.Spawn();
        curtain.Initialize(word, m_fieldController.GetSymbolsConfig()!);
        curtain.SetData(data);
        return curtain;
    }

    void OnOpened()
    {
        // Raised before it is passed on, so the reported count includes the curtain that has just
        // opened.
        analyticsProvider.SetOpenedCount(++m_curtainsOpened);
        m_fieldController.GoOnBehindCurtain();
    }
}
