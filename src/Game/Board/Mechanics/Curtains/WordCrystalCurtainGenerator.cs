/*
 * Turns a parameter string into curtains over some words and keys on others, and takes both away
 * as words are solved. GenerateMechanics parses the string and places each entry; MechanicProcess
 * then hands solved words to TryUnlockCurtain, which starts the flight and tidies up in its
 * callbacks. The field controller stored by GenerateMechanics serves the later steps until
 * DeInitialize clears it, so moves may only be processed between those two calls.
 */
using System.Text.RegularExpressions;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

/// <summary>A word, by its place on the board, and how many keys it gives.</summary>
public readonly record struct CrystalWordKeyData(int WordIndex, int KeysCount);

/// <summary>A covered word, by its place on the board, and the words that open it.</summary>
public sealed record CrystalWordCurtainData(int WordIndex, List<CrystalWordKeyData> Keys)
{
    public int KeysCount => Keys.Sum(static key => key.KeysCount);
}

/// <summary>
/// Curtains that wait for keys: <c>[3-[0-2,5-1]]</c> covers word 3 until word 0 has given two keys and word 5 one. Nothing of them is saved: a
/// word that is solved has given its keys.
/// </summary>
public sealed partial class WordCrystalCurtainGenerator(
    NodePool<CrystalWordCurtainWidget> curtainPool, NodePool<CrystalWordKeyWidget> keyPool, WordCurtainFlyAnimationController flyAnimationController,
    CurtainAnalyticsEventParametersProvider analyticsProvider) : IWordCurtainGenerator
{
    const int MostKeys = 9;

    readonly SpawnedViews<CrystalWordCurtainWidget> m_curtains = new(curtainPool);
    readonly SpawnedViews<CrystalWordKeyWidget> m_keys = new(keyPool);
    BaseFieldController m_fieldController = null!;
    int m_curtainsOpened;

    /// <summary>
    /// The key list ends at the first closing bracket. In [3-[0-2,5-1]] group 1 is 3 and group 2 is
    /// 0-2,5-1, which the second pattern splits into pairs.
    /// </summary>
    [GeneratedRegex(@"\[(\d+)\-\[([^\]]*)\]\]")]
    private static partial Regex CrystalParsingPattern { get; }

    [GeneratedRegex(@"(\d+)-(\d+)")]
    private static partial Regex CrystalParsingKeyPattern { get; }

    /// <summary>What is no number is left out, and so are words that are named again or give more keys than they have room for.</summary>
    public static List<CrystalWordCurtainData> ParseParameters(string parameters)
    {
        List<CrystalWordCurtainData> curtains = [];
        foreach (Match curtain in CrystalParsingPattern.Matches(parameters))
        {
            // Digits alone do not make a valid index: a number too large for int fails here and
            // drops its whole curtain.
            if (!int.TryParse(curtain.Groups[1].ValueSpan, out var word)) continue;
            curtains.Add(new(word, []));
            // The first entry for a key word wins, so 0-2,0-5 leaves two keys on word 0. A curtain
            // whose pairs are all rejected stays in the list with no keys; Place hangs nothing for
            // it.
            foreach (Match key in CrystalParsingKeyPattern.Matches(curtain.Groups[2].Value))
                if (int.TryParse(key.Groups[1].ValueSpan, out var keyWord) && int.TryParse(key.Groups[2].ValueSpan, out var count)
                    && count is > 0 and <= MostKeys && !curtains[^1].Keys.Exists(known => known.WordIndex == keyWord)) curtains[^1].Keys.Add(new(keyWord, count));
        }
        return curtains;
    }

    public async Task GenerateMechanics(string parameters, BaseFieldController fieldController, List<WordCurtainSaveData>? saveDataList)
    {
        m_fieldController = fieldController;
        var curtains = ParseParameters(parameters);
        // The visual index comes from the position in the parsed list, not from the curtains hung,
        // so a curtain keeps its look when earlier ones are already open.
        foreach (var (visualIndex, curtain) in curtains.Index()) Place(curtain, visualIndex);
        // Must follow the placing, as it counts what was not hung: four entries parsed and three
        // curtains spawned give one opened.
        m_curtainsOpened = curtains.Count - m_curtains.Views.Count;
        analyticsProvider.SetData("symbol", curtains.Count, m_curtainsOpened);
        await Wait.EndOfFrame();
    }

    public void MechanicProcess(EndMoveData endMoveData)
    {
        // A move can touch several cells of one word; Distinct makes the word try its unlock once
        // per move.
        foreach (var word in endMoveData.CellsInvolvedInThisMove.Select(static cell => cell.Word).Distinct())
            if (word.IsCompleted()) TryUnlockCurtain(word);
    }

    public void DeInitialize()
    {
        analyticsProvider.ResetData();
        flyAnimationController.DeInitialize();
        // Widgets are released while the lists still hold them; DespawnAll comes after.
        foreach (var widget in m_curtains.Views.Concat<BaseWordCurtainWidget>(m_keys.Views)) widget.DeInitialize();
        m_curtains.DespawnAll();
        m_keys.DespawnAll();
        m_fieldController = null!;
    }

    /// <summary>Sends the keys of a solved word to their curtain.</summary>
    public void TryUnlockCurtain(WordController word)
    {
        if (word.CurtainWidget is not CrystalWordKeyWidget key) return;
        var covered = m_fieldController.GetWordsControllers().ElementAtOrDefault(key.ConnectedWordIndex);
        // An index beyond the words gives null and ends here. The key is taken off the curtain
        // before anything flies, and a refused removal starts no flight.
        if (covered?.CurtainWidget is not CrystalWordCurtainWidget curtain || !curtain.RemoveKey(key)) return;
        flyAnimationController.PlayCrystalUnlockAnimation(curtain, key, RemoveKey, () => m_fieldController.FocusOnCell(covered.Cells[0]), RemoveCurtain);

        void RemoveKey()
        {
            key.DeInitialize();
            m_keys.Despawn(key);
        }

        void RemoveCurtain()
        {
            curtain.DeInitialize();
            m_curtains.Despawn(curtain);
            // Raised before it is reported, so the count includes this curtain, on top of those
            // that were open when the level was generated.
            analyticsProvider.SetOpenedCount(++m_curtainsOpened);
            m_fieldController.GoOnBehindCurtain();
        }
    }

    /// <summary>
    /// The slots cover all keys the curtain asks for, the locked count only those still on the
    /// board. For [3-[0-2,5-1]] with word 0 already solved they are 3 and 1.
    /// </summary>
    public CrystalWordCurtainWidget SpawnWordCurtain(WordController word, SymbolsConfig symbolsConfig, int slotsCount, int lockedCount, int visualIndex)
    {
        var curtain = m_curtains.Spawn();
        curtain.Initialize(word, symbolsConfig);
        curtain.SetKeysCount(slotsCount);
        curtain.SetLockedKeysCount(lockedCount);
        curtain.SetVisualIndex(visualIndex);
        return curtain;
    }

    /// <summary>
    /// The locked word index is what TryUnlockCurtain later uses to find the curtain, and the
    /// visual index must equal the curtain's for the two to look paired.
    /// </summary>
    public CrystalWordKeyWidget SpawnWordKey(WordController word, SymbolsConfig symbolsConfig, int keysCount, int lockedWordIndex, int visualIndex)
    {
        var key = m_keys.Spawn();
        key.Initialize(word, symbolsConfig);
        key.SetKeysCount(keysCount);
        key.SetConnectedWord(lockedWordIndex);
        key.SetVisualIndex(visualIndex);
        return key;
    }

    void Place(CrystalWordCurtainData curtain, int visualIndex)
    {
        var symbolsConfig = m_fieldController.GetSymbolsConfig()!;
        List<CrystalWordKeyWidget> keys = [];
        // Solved words get no key, which is how progress is restored without a save. A word
        // carries at most one key more than its count without punctuation: nine keys asked of a
        // word that counts three become four.
        foreach (var key in curtain.Keys)
            if (m_fieldController.FindBareWord(key.WordIndex) is { } word && !word.IsCompleted())
                keys.Add(SpawnWordKey(word, symbolsConfig, Math.Min(key.KeysCount, word.CountWithoutPunctuation() + 1), curtain.WordIndex, visualIndex));

        // Counts the items on the spawned keys rather than the numbers asked for, so the curtain
        // never waits for keys that the cap or a solved word removed.
        var missing = keys.Sum(static key => key.KeyItems.Count);
        if (missing > 0 && m_fieldController.FindBareWord(curtain.WordIndex) is { } covered && !covered.IsCompleted())
            SpawnWordCurtain(covered, symbolsConfig, curtain.KeysCount, missing, visualIndex).SetKeys(keys);
    }
}
