/*
 * Shows the remaining sheets of a level as a pad and takes them off as their letters are found.
 * InitializeGamePanelElement decides whether the level needs the pad, builds it from the
 * controller's pile and stored index, and skips what is already solved. The pad then slides in, by
 * ShowElement or after the preview signal, and each move without a mistake checks the top sheet.
 * The controller keeps the progress, while this widget holds the spawned sheets and its own copy
 * of the index. DeInitializeGamePanelElement has to run before the next initialization, since
 * BuildPad appends to the list of spawned sheets.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

/// <summary>The pad of sheets above the board. The top one flies off when each of its letters is found once; after the last the board takes the room.</summary>
public sealed class CipherSheetGameplayWidget : UiComponent, IGamePanelElement
{
    [Wired] internal UiRect m_animRoot = null!, m_sheetsContainer = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;

    /// <summary>The edges of the sheets below the top one.</summary>
    internal List<CanvasGroup> m_sheetPartsList = [];
    internal float m_fieldTopPadding = 109, m_previewStartDelay = 0.25f;
    internal TweenAnchorMoveParameters m_showMoveParameters1 = TweenSets.MoveY(70, -8, 0.2f), m_showMoveParameters2 = TweenSets.MoveY(-8, 0, 0.12f);
    internal TweenAnchorMoveParameters m_hideMoveParameters = TweenSets.MoveY(0, 70, 0.2f, TweenEase.InQuad);
    internal TweenCustomParameters m_fieldPaddingMoveParameters = new TweenCustomParameters().Lasting(0.4f, TweenEase.InOutQuad, delay: 0.55f);

    readonly CompositeDisposable m_subscriptions = [];

    [Inject] readonly BaseFieldController m_fieldController = null!;
    [Inject] readonly CipherSheetController m_controller = null!;
    [Inject] readonly SignalBus m_signalBus = null!;
    [Inject] readonly PoolManager m_poolManager = null!;

    /// <summary>From the bottom up, with those that have flown off.</summary>
    readonly List<CipherSheetWidget> m_spawnedSheetsList = [];
    string m_levelId = "";
    /// <summary>
    /// Points into m_spawnedSheetsList and counts down to −1, where TopSheet finds nothing and
    /// gives null.
    /// </summary>
    int m_currentSheetIndex = -1;
    bool m_isStartLevel, m_isShown;

    /// <summary>Null when none is left.</summary>
    public CipherSheetData? TopSheet => m_spawnedSheetsList.ElementAtOrDefault(m_currentSheetIndex)?.CipherSheetData;

    public void InitializeGamePanelElement(BaseLevelData levelData, bool isStartLevel)
    {
        (m_levelId, m_isStartLevel, m_isShown) = (levelData.GetLevelId(), isStartLevel, false);
        (m_animRoot.AnchoredPosition, m_canvasGroup.Alpha) = (m_showMoveParameters1.DefaultPosition, 0);
        // The stored flag decides here, not the index: once the last sheet is gone the index is
        // −1, just as in a level that has not begun, and BuildPad would put up the whole pile
        // again.
        m_animRoot.Node.ActiveSelf = levelData.HasTag(CipherSheetController.Tag) && !m_controller.IsSheetCompleted(m_levelId);
        m_fieldController.SetTopPadding(this, m_animRoot.Node.ActiveSelf ? m_fieldTopPadding : 0);
        if (!m_animRoot.Node.ActiveSelf) return;

        m_signalBus.Listen<LevelEndMoveSignal>(m_subscriptions, OnEndMove);
        m_signalBus.Listen<CipherSheetPreviewShowSignal>(m_subscriptions, OnPreviewShow);
        BuildPad();
        // A board restored from a save may already have the letters of the top sheet, so those
        // sheets go before the player sees the pad.
        TryCompleteCurrentSheet(force: true);
    }

    /// <summary>The room above the board stays until the next board tells whether it needs it.</summary>
    public void DeInitializeGamePanelElement()
    {
        Unsubscribe();
        Tweens.Kill(this);
        Tweens.Kill(m_animRoot);
        foreach (var sheet in m_spawnedSheetsList) sheet.Dispose();
        m_spawnedSheetsList.Clear();
        m_animRoot.Node.ActiveSelf = false;
    }

    /// <summary>A new level presents its first sheet before the pad comes.</summary>
    public void ShowElement()
    {
        if (!m_isStartLevel) PlayShowAnimation(0);
    }

    public void HideElement()
    {
        // Stops a show that is still running, so that the two do not pull at the same position.
        // The padding tween has the widget as its id and goes on.
        Tweens.Kill(m_animRoot);
        new Sequence(m_animRoot).Append(m_animRoot.DOAnchorPos(m_hideMoveParameters)).Join(m_canvasGroup.FadeTo(0, m_hideMoveParameters.Duration));
    }

    protected override void OnDestroyed()
    {
        Unsubscribe();
        Tweens.Kill(this);
        Tweens.Kill(m_animRoot);
    }

    void BuildPad()
    {
        var sheets = m_controller.GetCipherSheetData();
        m_currentSheetIndex = m_controller.GetCurrentSheetIndex(m_levelId);
        // An index that is missing or beyond the pile starts at the top: with three sheets, −1
        // becomes 2 and is stored. An empty pile gives −1, spawns nothing and counts as completed
        // in the check that follows.
        if (m_currentSheetIndex < 0 || m_currentSheetIndex >= sheets.Count) m_controller.UpdateCurrentSheetIndex(m_levelId, m_currentSheetIndex = sheets.Count - 1);

        foreach (var part in m_sheetPartsList) part.Alpha = 0;
        for (var i = 0; i <= m_currentSheetIndex; i++)
        {
            var sheet = CipherSheetWidget.Spawn(sheets[i], m_sheetsContainer.Node, m_poolManager, m_controller);
            // The edge at i − 1 belongs to sheet i. The bottom sheet has none, sheets 1 and 2
            // light the two edges, and higher ones get null; three sheets thus show two edges.
            sheet.SheetPart = m_sheetPartsList.ElementAtOrDefault(i - 1);
            sheet.SheetPart?.Alpha = 1;
            m_spawnedSheetsList.Add(sheet);
        }
    }

    /// <param name="force">Nothing is seen to fly. Of several sheets only the first one ever is.</param>
    void TryCompleteCurrentSheet(bool force)
    {
        for (; TopSheet is { } top; force = true)
        {
            // With three sheets and the top one solved, the index goes from 2 to 1 and sheet 1 is
            // checked in the same pass; if that lacks a letter, the method ends here. The code
            // after the loop is reached only when no sheet is left.
            if (!top.SymbolDataList.TrueForAll(IsFound)) return;
            m_spawnedSheetsList[m_currentSheetIndex].PlayFlyAnimation(force);
            m_controller.UpdateCurrentSheetIndex(m_levelId, --m_currentSheetIndex);
        }
        m_controller.SetSheetCompleted(m_levelId);
        // Without this, every later good move would find no top sheet and start the padding tween
        // again.
        Unsubscribe();
        Tween.FromTo(m_fieldTopPadding, 0f, m_fieldPaddingMoveParameters.Duration, height => m_fieldController.SetTopPadding(this, height))
            .Timed(m_fieldPaddingMoveParameters).SetId(this);
    }

    /// <summary>
    /// One completed cell with the letter is enough. Cells of long words do not count, as their
    /// letters are shown without the player's doing.
    /// </summary>
    bool IsFound(CipherSheetSymbolData pair) =>
        m_fieldController.GetCellControllers().Exists(cell => cell.Data.Value == pair.Symbol && cell.IsCompleted() && !cell.IsLongWordCell);

    void PlayShowAnimation(float delay)
    {
        // Both ShowElement and the preview signal can lead here; the first one wins until the next
        // initialization. The pad goes from 70 past its place to −8 and then settles at 0.
        if (m_isShown) return;
        m_isShown = true;
        new Sequence(m_animRoot).AppendPause(delay)
            .Append(m_animRoot.DOAnchorPos(m_showMoveParameters1, reset: true)).Join(m_canvasGroup.FadeTo(1, m_showMoveParameters1.Duration))
            .Append(m_animRoot.DOAnchorPos(m_showMoveParameters2));
    }

    void OnPreviewShow() => PlayShowAnimation(m_previewStartDelay);

    void OnEndMove(LevelEndMoveSignal signal)
    {
        if (!signal.IsMistake) TryCompleteCurrentSheet(force: false);
    }

    /// <summary>
    /// Clear disposes the subscriptions but leaves the collection usable for the next level; after
    /// Dispose, whatever is added would be disposed at once.
    /// </summary>
    void Unsubscribe() => m_subscriptions.Clear();

    /// <summary>For the upper edge of the board's place: it lies above that, in the room that it makes.</summary>
    internal static Node Create()
    {
        // The edges reach down 8 and 16 below the pad. Raising the pad by 2 * 8 + 24 = 40
        // therefore leaves 24 between the lower edge and the board's place.
        const float Width = CipherSheetTemplate.Width, Height = CipherSheetTemplate.Height, EdgeHeight = 8;
        var pad = new CipherSheetGameplayWidget { m_sheetPartsList = [new(), new()] };
        return new("CipherSheets", rect: UiRect.Box(Width, Height, 0, 2 * EdgeHeight + 24, Anchor.Top, pivot: Anchor.Bottom))
        {
            pad,
            new Node("Pad", active: false, rect: pad.m_animRoot = UiRect.Fill())
            {
                (pad.m_canvasGroup = new CanvasGroup()),
                pad.m_sheetPartsList.Select(static (group, i) => new Node("Edge", rect: UiRect.Box(Width - 20 * (i + 1), Height, 0, -EdgeHeight * (i + 1)))
                {
                    // The list runs from the upper edge to the lower, narrower one, as BuildPad
                    // expects. Reverse turns only the order of the nodes, so that the narrower
                    // edge lies behind.
                    group, CipherSheetTemplate.Paper(UiRect.Fill()),
                }).Reverse(),
                new Node("Sheets", rect: pad.m_sheetsContainer = UiRect.Fill()),
            },
        };
    }
}
