/*
 * Chooses cells to cover with fog and lifts it as letters are found. Initialize reads the share,
 * direction and word lengths from the first tag; GenerateMechanics then restores fog from a save
 * or chooses words anew. After each move, completed cells lift fog beside them or over the same
 * letter, depending on the configured type. A widget goes back to the pool when its reveal ends,
 * or in DeInitialize.
 */
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Game.Board;

/// <summary>Lays fog over the numbers of some words. It lifts from where the player finds letters.</summary>
public sealed class FogIndexGenerator(CellFogRemoteConfig config, NodePool<CellFogWidget> pool, Container container) : BaseFieldMechanicGenerator
{
    readonly SpawnedViews<CellFogWidget> m_spawnedFogWidgets = new(pool);

    /// <summary>The words' lengths; empty for all words.</summary>
    List<int> m_wordsLenghtList = [];
    CellFogPreviewActivationElement? m_activationElement;
    int m_fillPercent;
    bool m_fromStart = true, m_isEnabled;

    public override string GetName() => "[FOG]";
    public override int Priority => 4;

    public override void Initialize(BaseFieldController fieldController, List<TagParseData> tagParseData)
    {
        // Remembered so that the later steps follow the same decision: when fog is off the base is
        // not initialized, and DeInitialize leaves it alone as well.
        m_isEnabled = config.RemoteData.IsEnabled;
        if (!m_isEnabled) return;
        base.Initialize(fieldController, tagParseData);
        // Without "p" the share is 0, and GenerateMechanics lays no fog.
        m_fillPercent = tagParseData[0].ReadNumber(0, 1000, "p") ?? 0;
        // A missing "dir" or 0 takes words from the start of the text; another number takes them
        // from the end.
        m_fromStart = tagParseData[0].ReadNumber(int.MinValue, int.MaxValue, "dir") is null or 0;
        if (tagParseData[0].Parameters.TryGetValue("w", out var lengths)) m_wordsLenghtList = ReadLengths(lengths);
    }

    public override async Task GenerateMechanics()
    {
        if (!m_isEnabled || m_fillPercent == 0) return;
        m_activationElement = container.Create<CellFogPreviewActivationElement>();
        m_activationElement.Initialize();
        // With a save, fog comes back where it was, and the share and lengths are not consulted.
        if (m_saveLevelsController.GetSaveLevelData(m_baseFieldController.LevelId) is { HasData: true } save)
        {
            var cells = m_baseFieldController.GetCellControllers();
            // Cells and saved letters are paired by position, so the loop stops at the shorter
            // list.
            for (var i = 0; i < Math.Min(cells.Count, save.OriginalText.Count); i++)
                if (save.OriginalText[i].HasFog && !cells[i].IsCompleted()) SpawnView(cells[i]);
        }
        else
        {
            foreach (var cell in ChooseWords().SelectMany(static word => word.Cells).Where(CanCover)) SpawnView(cell);
        }
        await Wait.EndOfFrame();
    }

    public override void DeInitialize()
    {
        if (!m_isEnabled) return;
        // Detaches the widgets from their cells and stops their reveals before the pool takes
        // them.
        foreach (var fog in m_spawnedFogWidgets.Views) fog.DeInitialize();
        m_spawnedFogWidgets.DespawnAll();
        m_activationElement?.LateDispose();
        m_activationElement = null;
        base.DeInitialize();
    }

    protected override void MechanicProcess(EndMoveData endMoveData)
    {
        foreach (var cell in endMoveData.CellsInvolvedInThisMove)
            if (cell.IsCompleted()) TryResolveCell(cell);
    }

    void TryResolveCell(CellController cell)
    {
        // The found cell's own fog goes first; in hard mode the loop below meets this cell again
        // and skips it, as its fog is already marked as lifting.
        TryPlayRevealAnimation(1, cell);
        if (config.RemoteData.FogType == ECellFogType.Light)
        {
            var index = cell.Word.Cells.IndexOf(cell);
            // The fog drifts away from the found letter: left on its left, right on its right. At
            // an end of the word ElementAtOrDefault gives null, which TryPlayRevealAnimation
            // ignores.
            TryPlayRevealAnimation(-1, cell.Word.Cells.ElementAtOrDefault(index - 1));
            TryPlayRevealAnimation(1, cell.Word.Cells.ElementAtOrDefault(index + 1));
            return;
        }
        // The same letter is sought over the whole board. Cells earlier in the text drift left,
        // the others right.
        foreach (var other in m_baseFieldController.GetCellControllers())
            if (other.Data.SymbolData.ResultValue == cell.Data.SymbolData.ResultValue)
                TryPlayRevealAnimation(other.Data.Index < cell.Data.Index ? -1 : 1, other);
    }

    void TryPlayRevealAnimation(int direction, CellController? cell)
    {
        // Passes over a missing cell, a cell without fog and fog that is already lifting, so
        // callers need not check.
        if (cell?.FogWidget is { IsCompleted: false } fog) fog.PlayRevealAnimation(direction, () => DisposeWidget(fog));
    }

    void SpawnView(CellController cell) => m_spawnedFogWidgets.Spawn().Initialize(cell, m_baseFieldController.GetSymbolsConfig()!);

    void DisposeWidget(CellFogWidget fog)
    {
        fog.DeInitialize();
        m_spawnedFogWidgets.Despawn(fog);
    }

    /// <summary>The first words of the text, or its last ones, as many as the level's share of them.</summary>
    IEnumerable<WordController> ChooseWords()
    {
        // A copy, since reversing and filtering change the list in place.
        List<WordController> words = [.. m_baseFieldController.GetWordsControllers()];
        if (!m_fromStart) words.Reverse();
        // Filtered before the share is taken, so the percentage is of the words with fitting
        // lengths, not of the whole text.
        if (m_wordsLenghtList.Count > 0) words.RemoveAll(word => !m_wordsLenghtList.Contains(word.CountWithoutPunctuation()));
        // Rounded down: 50 percent of 3 words is 1.5 and covers 1, while 30 percent of 3 covers
        // none. Above 100 percent Take simply stops at the last word.
        return words.Take((int)(m_fillPercent / 100f * words.Count));
    }

    /// <summary>Where a number helps to find a letter, and nothing else lies.</summary>
    bool CanCover(CellController cell)
    {
        if (cell.HasMechanicsOnCell() || cell.IsCompleted() || !IsPlayed(cell)) return false;
        // A letter already found in a played cell is known to the player, so hiding its number
        // would make no difference.
        return !m_baseFieldController.GetCellControllers().Exists(other =>
            IsPlayed(other) && other.IsCompleted() && other.Data.SymbolData.ResultValue == cell.Data.SymbolData.ResultValue);

        static bool IsPlayed(CellController cell) => !cell.IsLongWordCell && !cell.Data.IsPunctuation;
    }

    List<int> ReadLengths(string value)
    {
        try
        {
            // Expects a JSON list such as "[4,5]"; a JSON null becomes an empty list.
            return JsonConvert.DeserializeObject<List<int>>(value) ?? [];
        }
        catch (JsonException)
        {
            // The level can be played all the same.
            Log.Error($"The lengths of foggy words of level {m_baseFieldController.LevelId} are no list: {value}");
            // An empty list switches the length filter off, so words of all lengths can be chosen.
            return [];
        }
    }
}
