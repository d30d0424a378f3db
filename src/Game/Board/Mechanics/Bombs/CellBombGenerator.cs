/*
 * Runs the bomb mechanic of a board, from the level's tag to the end of the level. Initialize
 * parses the tag into sets, creates the controller and picks the set of this attempt;
 * GenerateMechanics then restores saved bombs or places new ones. Every finished move goes through
 * MechanicProcess to the controller. When a bomb goes off, IsLevelEnded turns true and
 * ProcessEndGame shows the panel and offers a revive, which ProcessRevive turns into extra moves.
 * Most members use m_bombsController with a null check, because it is dropped once no bomb is
 * left.
 */
using System.Text.RegularExpressions;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Game.Board;

/// <summary>
/// Lays the bombs of <c>&lt;bomb set1=[4-6][21-5] set2=…&gt;</c>: each a place in the text and its moves, and each attempt another set. It ends
/// the level when a bomb's moves run out, and gives more of them for a revive.
/// </summary>
public sealed partial class CellBombGenerator(
    BombMechanicDataModel dataModel, GameplayFactoryProvider gameplayFactoryProvider, BombMarkerPool markerPool, BombGameplayConfig config,
    BombsViewConfig viewConfig, UIManager uiManager, ReviveProcessorsContainer reviveProcessors, EndGameProcessorsContainer endGameProcessors,
    BaseSaveController saveController, GameModel gameModel, IAnalytics analytics, ILevelBoosterCore levelBoosterCore, Container container)
    : BaseFieldMechanicGenerator, IReviveProcessor, IEndGameProcessor
{
    const string ErrorPrefix = "[BOMBS ERROR]:";
    /// <summary>
    /// A bomb with 0 moves or with 501 is refused by ParseData.
    /// </summary>
    const int MostMoves = 500;

    readonly BombsAnalyticsProvider m_analyticsProvider = new(analytics, saveController);
    readonly ReviveMaskData m_reviveMaskData = new();
    readonly CompositeDisposable m_subscriptions = [];

    List<BombsPresetData> m_presets = [];
    /// <summary>
    /// Already wrapped to the number of sets, so PlaceNew can index m_presets with it as long as
    /// there is a set.
    /// </summary>
    int m_presetIndex;
    IGameplayFactory m_gameplayFactory = null!;

    /// <summary>Null once the last bomb is gone.</summary>
    BombsController? m_bombsController;
    CellBombActivationElement? m_activationElement;
    CellBombPreviewActivationElement? m_previewActivationElement;

    public override string GetName() => "[БОМБЫ]";
    public override int Priority => 2;

    public ReactiveCommand<IEndGameProcessor> LevelFailedCommand { get; } = new();

    /// <summary>The last letter wins, even on a bomb's last move.</summary>
    public bool IsLevelEnded => m_bombsController is { HasExplodedBomb: true } && !m_baseFieldController.IsFieldCompleted();
    public string AnalyticsReason => "bomb";
    public string AnalyticsReviveRewardedPlacement => "bomb_extra_moves";
    public EReviveResourceType EndGameResourceType => EReviveResourceType.Bombs;

    public int Order => 11;
    public string ReviveItemId => "bomb_revive_item";
    public EReviveResourceType ReviveResourceType => EReviveResourceType.Bombs;

    /// <summary>
    /// Matches one bomb, such as [4-6]: group 1 is the place in the text, group 2 the moves.
    /// </summary>
    [GeneratedRegex(@"\[(\d+)-(\d+)\]")]
    private static partial Regex BombPattern { get; }

    /// <summary>
    /// Has to run before GenerateMechanics, which needs both the controller and the chosen set. The
    /// sets come from the first tag alone, so the list must not be empty.
    /// </summary>
    public override void Initialize(BaseFieldController fieldController, List<TagParseData> tagParseData)
    {
        base.Initialize(fieldController, tagParseData);
        m_gameplayFactory = gameplayFactoryProvider.GetGameplayFactory();
        endGameProcessors.AddProcessor(this);
        m_presets = ParseData(tagParseData[0]);

        m_bombsController = new(m_gameplayFactory, markerPool, fieldController, m_analyticsProvider, config, viewConfig, dataModel, levelBoosterCore);
        // Lets the controller go when it reports that its bombs are resolved; later calls then
        // find null and do nothing.
        m_subscriptions.Add(m_bombsController.BombResolved.Subscribe(_ => DisposeController()));
        (m_activationElement = container.Create<CellBombActivationElement>()).Bind(m_bombsController);
        (m_previewActivationElement = container.Create<CellBombPreviewActivationElement>()).Initialize();
        m_signalBus.Listen<FieldSizeChangedSignal>(m_subscriptions, OnFieldSizeChanged);

        // New content may have fewer sets than there were when the index was stored.
        m_presetIndex = dataModel.GetOrCreateCurrentPresetIndex(fieldController.LevelId) % Math.Max(m_presets.Count, 1);
        (BombsStaticsProvider.PresetIndex, BombsStaticsProvider.CurrentPresetData) = (m_presetIndex, m_presets.ElementAtOrDefault(m_presetIndex));
    }

    public override async Task GenerateMechanics()
    {
        // A saved level keeps the bombs it had, with the moves they had left. Only a fresh one
        // takes a set from the tag, and so only a fresh one moves the stored index on.
        if (m_saveLevelsController.GetSaveLevelData(m_baseFieldController.LevelId) is { HasData: true } save) Restore(save);
        else if (m_presets.Count > 0) PlaceNew();
        else Log.Error($"{ErrorPrefix} level {m_baseFieldController.LevelId} has no set of bombs");
        await Wait.EndOfFrame();
    }

    public override void DeInitialize()
    {
        base.DeInitialize();
        DisposeController();
        reviveProcessors.RemoveProcessor(this);
        endGameProcessors.RemoveProcessor(this);
        // Clear, not Dispose: the readonly container can then take new subscriptions at the next
        // Initialize.
        m_subscriptions.Clear();
        m_activationElement?.Dispose();
        m_previewActivationElement?.LateDispose();
        (m_activationElement, m_previewActivationElement) = (null, null);
    }

    /// <summary>
    /// Shows the panel and passes control on through GoOn, either when the panel's clip calls
    /// ShowComplete or at once if the panel could not be shown.
    /// </summary>
    public void ProcessEndGame(Action endCallback)
    {
        uiManager.ShowPanel<BombsExpiredPanel>(new BombsExpiredPanelData { ShowComplete = GoOn }).Completed += (_, isShown) =>
        {
            if (!isShown) GoOn();
        };
        // Registered only now, so that a bomb revive is on offer only after a bomb has gone off.
        // ProcessRevive and DeInitialize take it out again.
        reviveProcessors.AddProcessor(this);
        m_analyticsProvider.SendBombExpireEvent(m_bombsController?.ActiveBomb?.CellController?.Word.GetWordString() ?? "");

        // Not for a level that was left meanwhile.
        void GoOn()
        {
            // Checked when the clip has played, not when it started. After DeInitialize the
            // controller is null, so IsLevelEnded is false and the callback is not called.
            if (IsLevelEnded) endCallback();
        }
    }

    public bool IsRequiredToSpawnItem() => true;
    public string GetReviveMessage(int count) => "+" + Terms.Translate("N Moves", count);
    public string GetReviveHeader() => Terms.Translate("Out of moves!");
    public ReviveMaskData GetReviveMaskData() => m_reviveMaskData;

    public int GetReviveCount(bool isOffer) =>
        isOffer ? config.BombsMechanicParameters.ReveiveOfferTimerIncrese : config.BombsMechanicParameters.ReveiveTimerIncrese;

    public void ProcessRevive(bool byOffer)
    {
        m_bombsController?.ReviveActiveBomb(GetReviveCount(byOffer));
        reviveProcessors.RemoveProcessor(this);
    }

    /// <summary>What can't be read is told and left out.</summary>
    internal static List<BombsPresetData> ParseData(TagParseData tag)
    {
        // The order of the sets in the tag is the order of their indexes. For set1=[4-6][21-5] the
        // first entry holds a bomb at place 4 with 6 moves and one at place 21 with 5.
        List<BombsPresetData> presets = [];
        foreach (var (name, value) in tag.Parameters)
        {
            // Any name that contains "set" will do; its number is not read.
            if (!name.Contains("set", StringComparison.Ordinal))
            {
                Log.Error($"{ErrorPrefix} Incorrect parameters naming in bomb tag");
                continue;
            }

            List<BombInfo> bombs = [];
            foreach (Match match in BombPattern.Matches(value))
                if (int.TryParse(match.Groups[1].ValueSpan, out var place) && int.TryParse(match.Groups[2].ValueSpan, out var moves) && moves is > 0 and <= MostMoves)
                    bombs.Add(new(place, moves));
                else Log.Error($"{ErrorPrefix} parameters group must have integer type, and up to {MostMoves} moves: {match.Value}");
            // A set without one readable bomb is dropped, and those after it move up by one index.
            if (bombs.Count > 0) presets.Add(new(bombs));
        }
        return presets;
    }

    protected override void MechanicProcess(EndMoveData endMoveData)
    {
        // This may already dispose of the controller through BombResolved; the check below is then
        // false on null.
        m_bombsController?.EndMoveProcess(endMoveData);
        // A last bomb that is still seen tells when it has gone.
        if (m_bombsController is { BombsCount: 0, HasLeavingBombs: false }) DisposeController();
    }

    /// <summary>
    /// Nobody waits for this start, and input is not blocked during it, unlike the first start from
    /// the activation element.
    /// </summary>
    void OnFieldSizeChanged() => m_bombsController?.StartMechanic().Forget();

    void DisposeController()
    {
        // The field is emptied before the disposal, so a call that comes back here meanwhile finds
        // null and the controller is disposed of only once.
        var controller = m_bombsController;
        m_bombsController = null;
        controller?.Dispose();
    }

    /// <summary>
    /// Adds the saved bombs in the order of their turns, which the text order need not match. A
    /// bomb with 0 moves left comes back only if it is active and the save is undecided, so that
    /// the player can still answer the revive. A saved index beyond the board's cells is skipped.
    /// </summary>
    void Restore(SaveLevelData save)
    {
        var cells = m_baseFieldController.GetCellControllers();
        // One that went off waits for the player's answer.
        foreach (var saved in save.OriginalText.Where(cell => cell.BombData is { CurrentMovesCount: > 0 } || save.IsUndecided && cell.BombData is { BombState: BombState.Active })
            .OrderBy(static cell => cell.BombData!.OrdinalIndex))
            if (cells.ElementAtOrDefault(saved.Index) is { } cell) SpawnBomb(saved.BombData!, cell);
    }

    void PlaceNew()
    {
        var text = m_baseFieldController.LevelData?.GetCurrentLevelVariant()?.CurrentTextOriginal ?? "";
        // The ordinal counts the bombs of the set, skipped ones included, and is saved with each
        // bomb so that Restore can sort by it.
        foreach (var (ordinal, bomb) in m_presets[m_presetIndex].PresetBombsData.Index())
        {
            // The tag counts symbols of the text, spaces included, so the place has to be turned
            // into a cell index first.
            var index = TagParseUtils.GetCellIndexBySymbolIndex(text, bomb.SymbolIndex);
            var cell = m_baseFieldController.GetCellControllers().ElementAtOrDefault(index);
            if (FindObstacle(cell) is { } obstacle)
            {
                Log.Error($"{ErrorPrefix} can't set bomb in cell with index '{index}', cause {obstacle}");
                continue;
            }

            // Only the bomb with ordinal 0 starts active; the others start hidden, with their full
            // moves.
            SpawnBomb(new BombData
            {
                DefaultMovesCount = bomb.Timer, CurrentMovesCount = bomb.Timer, AlertCounterValue = config.BombsMechanicParameters.AlertActivateCount,
                OrdinalIndex = ordinal, SymbolIndex = bomb.SymbolIndex, BombState = ordinal == 0 ? BombState.Active : BombState.Hidden,
            }, cell!);
        }

        dataModel.Data.NeedSendActivateBombEvent = true;
        // Done after this attempt's bombs are placed, so the new index counts for the next fresh
        // attempt.
        dataModel.IncreasePresetIndex(m_presets.Count);
    }

    /// <summary>
    /// Gives the reason for the log, or null if the cell can take a bomb. The null check has to
    /// come first, as the other cases read the cell.
    /// </summary>
    static string? FindObstacle(CellController? cell) =>
        cell is null ? "there is no such cell"
        : cell.IsLongWordCell ? "cell in LONG WORD"
        : cell.IsCompleted() ? "cell is COMPLETED"
        : cell.HasLockerOnCell() ? "cell already has locker"
        : cell.HasMechanicsOnCell() ? "cell has other mechanic"
        : null;

    /// <summary>It is not seen until the level starts its bombs.</summary>
    void SpawnBomb(BombData data, CellController cell)
    {
        var bomb = m_gameplayFactory.SpawnBombView();
        bomb.Init(data, cell, gameModel.Data.UseLightCoverOnPreviewBombs, gameModel.Data.UseLightCoverOnInactiveBombs);
        bomb.UpdateSize(m_baseFieldController.GetSymbolsConfig()!);
        // Hidden at once, without an animation, before the controller gets it.
        bomb.HideView(instant: true);
        m_bombsController!.AddBomb(bomb, cell.AnimatedRoot);
    }
}
