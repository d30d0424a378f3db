using System.Numerics;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

/// <summary>
/// Turns a level's text into rows of words of cells, one row a frame while the board is hidden. The k-th character that is no space has the
/// k-th cell, everywhere: on the board, in saves and in tags. Any error ends the build: a board whose letters have shifted can't be solved.
/// </summary>
public abstract class AbstractFieldGenerator : IFieldGenerator
{
    /// <summary>Its cells are too narrow for numbers of three digits.</summary>
    const string NarrowSizeId = "x1";
    const int LongCipherLength = 3;

    [Inject] readonly SaveLevelsController m_saveLevelsController = null!;
    [Inject] readonly GameplayFactoryProvider m_gameplayFactoryProvider = null!;
    [Inject] protected readonly FieldSizeController m_fieldSizeController = null!;
    [Inject] readonly IFieldMechanicsController m_fieldMechanicsController = null!;
    [Inject] readonly EventCurrencyController m_eventCurrencyController = null!;
    [Inject] readonly RemoveLetterAfterRestartDataProvider m_removeLetterAfterRestartDataProvider = null!;

    readonly List<FieldRowItem> m_rowsList = [];
    readonly List<WordController> m_wordControllers = [];
    readonly List<CellController> m_cellControllers = [];
    List<EncryptedSymbolData> m_symbolList = [];
    List<CellUserData> m_cellUserDataList = [];
    IGameplayFactory m_gameplayFactory = null!;

    /// <summary>The first symbol of the next word.</summary>
    int m_currentWordIndex;

    protected BaseLevelData LevelData { get; private set; } = null!;
    protected BaseFieldController FieldController { get; private set; } = null!;

    public virtual Task Generate(BaseLevelData levelData, BaseFieldController fieldController, bool isCompleteStage)
    {
        (LevelData, FieldController) = (levelData, fieldController);
        fieldController.SetLevelData(levelData);
        m_gameplayFactory = GetGameplayFactory();
        m_symbolList = GetSymbolsList();
        // Before the rows are broken: they must fit the size that is then used.
        if (levelData.UseMultibitCiphers() && levelData.MaxCipherLength >= LongCipherLength) m_fieldSizeController.ExcludeSize(NarrowSizeId);
        m_cellUserDataList = m_saveLevelsController.GetSaveLevelData(levelData.GetLevelId())?.OriginalText ?? [];
        // Letters on sheets are missing from every board of the level, and the sheets are made of them.
        if (!levelData.HasTag(LevelTags.Sheets)
            && m_cellUserDataList.Exists(saved => !saved.IsCompleted && m_symbolList.ElementAtOrDefault(saved.Index) is { Encrypted: false, Index: not -1 })) HideGivenLetters();
        return GenerateContent(isCompleteStage);
    }

    /// <summary>They were hidden when the level was begun anew, and are to be found like all others.</summary>
    void HideGivenLetters()
    {
        foreach (var (index, symbol) in m_symbolList.Index())
            if (symbol.Index != -1 && !LevelData.IsSymbolInLongWord(index)) symbol.Encrypted = true;
    }

    public virtual void DeInitialize() => m_fieldSizeController.ResetExcludedSize();

    protected virtual IGameplayFactory GetGameplayFactory() => m_gameplayFactoryProvider.GetGameplayFactory();

    protected virtual async Task GenerateContent(bool isCompleteStage)
    {
        var rows = GetRows();
        FieldController.SetFade(isShow: false, immediate: true, isStageCompleted: false);
        try
        {
            foreach (var row in rows)
            {
                CreateRow(row);
                await Wait.NextFrame();
            }
        }
        finally
        {
            // Also what was built before an error: the field gives it back to the pools.
            FieldController.Initialize(m_cellControllers, m_wordControllers, m_rowsList);
        }
        await Wait.NextFrame();
        await UpdateFieldSize();
        await RebuildLayout();
        await RemoveCharactersAfterRestart(isCompleteStage);
        await GenerateMechanics();
        await GenerateEventCurrency();
        await FieldController.Init(LevelData);
    }

    /// <summary>Hides letters that the player had found before the level was begun anew, where the level wants that.</summary>
    protected virtual Task RemoveCharactersAfterRestart(bool isCompleteStage)
    {
        var (level, stage) = (LevelData.GetLevelId(), LevelData.GetCurrentLevelVariant()?.CurrentSubLevelIndex ?? 0);
        if ((isCompleteStage || LevelDataProvider.IsRestartLevel)
            && m_removeLetterAfterRestartDataProvider.IsNeedRemoveCharactersOnLevel(level, stage)
            && !m_removeLetterAfterRestartDataProvider.IsNeedPlayAnimation(level, stage)) FieldController.EncryptCharacters();
        return Task.CompletedTask;
    }

    protected virtual Task GenerateMechanics() => m_fieldMechanicsController.GenerateMechanics(LevelData, FieldController);

    protected virtual Task GenerateEventCurrency() => m_eventCurrencyController.TryCreateCurrency(LevelData, FieldController);

    protected virtual async Task UpdateFieldSize()
    {
        var config = GetSymbolsConfig();
        FieldController.UpdateFieldSize(config);
        foreach (var cell in m_cellControllers) cell.UpdateSize(config);
        foreach (var word in m_wordControllers) word.UpdateSize(config);
        foreach (var row in m_rowsList) row.UpdateSize(config);
        FieldController.InitializeLongWords();
        await Wait.EndOfFrame();
    }

    protected virtual async Task RebuildLayout()
    {
        FieldController.RebuildLayout();
        await Wait.EndOfFrame();
    }

    protected abstract SymbolsConfig GetSymbolsConfig();

    /// <summary>The words of each row.</summary>
    protected abstract List<List<string>> GetRows();

    /// <summary>With new numbers for every board.</summary>
    protected virtual List<EncryptedSymbolData> GetSymbolsList() => LevelData.GetSymbolsList(preRecordedDictionary: null, forceUpdate: true);

    protected virtual void CreateRow(List<string> words)
    {
        var row = m_gameplayFactory.SpawnRow();
        m_rowsList.Add(row);
        row.Node.SetParent(FieldController.ContentRoot.Node, keepWorldPlacement: false);
        row.Node.MoveLast();
        foreach (var word in words) CreateWord(row, word);
    }

    protected virtual void CreateWord(FieldRowItem row, string text)
    {
        var word = m_gameplayFactory.SpawnWord();
        m_wordControllers.Add(word);
        row.AddWord(word);
        var cells = new List<CellController>(text.Length);
        for (var i = 0; i < text.Length; i++)
        {
            cells.Add(CreateCell(word, m_symbolList[m_currentWordIndex], m_currentWordIndex));
            m_currentWordIndex++;
        }
        word.Initialize(text, cells);
    }

    protected virtual CellController CreateCell(WordController word, EncryptedSymbolData symbol, int cellIndex)
    {
        var cell = m_gameplayFactory.SpawnCell();
        m_cellControllers.Add(cell);
        cell.Node.SetParent(word.RectTransform.Node, keepWorldPlacement: false);
        cell.Transform.AnchoredPosition = Vector2.Zero;
        cell.Node.ActiveSelf = true;
        cell.Init(cellIndex, symbol, word, m_cellUserDataList.Find(saved => saved.Index == cellIndex));
        return cell;
    }
}
