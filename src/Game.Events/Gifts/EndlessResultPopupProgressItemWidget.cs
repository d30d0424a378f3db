/*
 * Shows on the result of an endless level how far the next gift is. CanShow brings the gift up to
 * date before it judges, InternalPrepare draws the state without the level just won, and
 * OnFlyEnded adds that level when the flying saying has landed. m_solved carries the count from
 * one to the other.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Gifts;

/// <summary>How far it is to the next gift of the campaign. It stays on the screen.</summary>
public sealed class EndlessResultPopupProgressItemWidget : ResultPopupProgressItemWidget
{
    const float FillTime = 0.4f;

    [Wired] internal Glyphora m_title = null!;
    [Wired] internal Slider m_progressBar = null!;

    int m_solved;

    [Inject] IFerrowispGiftCore Core { get; set; } = null!;
    [Inject] FerrowispGiftDataProvider Provider { get; set; } = null!;
    [Inject] FerrowispGiftStorageModel Storage { get; set; } = null!;
    [Inject] LevelModeProvider Modes { get; set; } = null!;

    /// <summary>
    /// The length of the whole way, not what is left: from level 10 to a gift at 15 it is 5.
    /// </summary>
    int LevelsCount => Storage.Data.TargetGiftLevel - Storage.Data.LastClaimedLevel;

    public static EndlessResultPopupProgressItemWidget Create()
    {
        var item = new EndlessResultPopupProgressItemWidget();
        var gift = Kit.Icon("gift", UiRect.Box(88, 88, 56, anchor: Anchor.Left), Kit.Plum);
        var count = Kit.Text("", 34, out item.m_currentCounterText, FontWeight.Bold, Kit.SoftInk, UiRect.Row(50, -48, left: 190, right: 50), HorizontalAlignment.Right);
        (item.m_itemFlyPoint, item.m_boundsRoot) = (gift, [gift]);
        // The node needs no variable, as the item is added to it and is what the caller gets.
        _ = new Node("NextGift", rect: UiRect.Row(190, -1440))
        {
            item,
            new Node("Back", rect: item.m_moveRootBack = UiRect.Fill())
            {
                Kit.Card(UiRect.Fill(80, 0, 80, 0),
                    gift,
                    Kit.Text("", 34, out item.m_title, FontWeight.Bold, rect: UiRect.Row(50, -48, left: 190, right: 50), alignment: HorizontalAlignment.Left),
                    count,
                    Kit.Progress(UiRect.Row(26, 50, 0, left: 190, right: 50), out item.m_progressBar, Kit.Plum)),
            },
            new Node("Front", rect: item.m_moveRootFront = UiRect.Fill()) { Gain(item.m_progressFlyItemsWidget = new()) },
        };
        return item;
    }

    /// <summary>The way has to be older than the level that was won.</summary>
    public override bool CanShow()
    {
        // Comes first, so that a result in another mode does not touch the gift.
        if (Modes.GetCurrentLevelMode() is not (ELevelMode.Endless or ELevelMode.SolitaireEndless)) return false;
        // Has to run before the checks below, as it can place a new gift and change
        // LastClaimedLevel.
        Core.TryUpdateNextGift();
        // The level must be strictly greater: with both at 10, InternalPrepare would start from
        // -1.
        return Provider.IsModuleEnabled() && Provider.HasCurrentGift() && Provider.GetCurrentLevelNumber() > Storage.Data.LastClaimedLevel;
    }

    public override int GetAddedCount() => 1;

    /// <summary>
    /// An empty sequence leaves the item where it is and still gives the caller something to chain.
    /// </summary>
    public override Sequence PlayHideAnimation(float delay, TweenAnchorMoveParameters parameters) => new();

    protected override void InternalPrepare()
    {
        // The 1 is the level just won, which is held back for OnFlyEnded. With the last claim at
        // 10, the level at 13 and the gift at 15, the card starts at 2/5 and goes on to 3/5.
        m_solved = Provider.GetCurrentLevelNumber() - Storage.Data.LastClaimedLevel - 1;
        m_title.SetText(Terms.Translate("win.next_gift", Storage.Data.TargetGiftLevel));
        // Without the cast the division of whole numbers would give 0 until the way is complete.
        m_progressBar.Value = (float)m_solved / LevelsCount;
        ShowCount();
    }

    protected override void OnFlyEnded()
    {
        m_solved++;
        m_progressBar.ValueTo((float)m_solved / LevelsCount, FillTime).SetEase(TweenEase.OutCubic).SetId(this);
        // Counted up before this test, so the title changes with the very level that completes the
        // way, at 5/5 for example.
        if (m_solved == LevelsCount) m_title.SetText(Terms.Translate("win.gift_waits"));
        ShowCount();
    }

    void ShowCount() => m_currentCounterText.SetText($"{m_solved}/{LevelsCount}");

    /// <summary>A "+1" on the corner of the card, out of which a saying flies into the gift. Stars and shells belong to events.</summary>
    static Node Gain(ResultPopupProgressFlyWidget widget)
    {
        // The rect given as the target is also that of the quote icon below, so moving it moves
        // the icon.
        var saying = new ResultPopupProgressFlyItemWidget { m_endPosition = new(0, 74), m_targetTransform = UiRect.Box(64, 64) };
        widget.m_counterItems = [saying];
        widget.m_counterScaleRoot = new("Count", rect: UiRect.Fill())
        {
            new Shape { Color = Kit.Plum, Corners = Corners.Round, BorderWidth = 8, BorderColor = Kit.CardColor, RaycastTarget = false },
            Kit.Text("", 38, out widget.m_counterText, FontWeight.ExtraBold, Color.White),
        };
        return new("Gain", rect: UiRect.Box(96, 96, -96, 4, Anchor.TopRight, Anchor.Center))
        {
            widget,
            saying,
            widget.m_counterScaleRoot,
            Kit.Icon("quote", saying.m_targetTransform, Kit.Plum),
        };
    }
}
