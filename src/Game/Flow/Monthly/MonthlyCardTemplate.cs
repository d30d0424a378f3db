using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>The calendar's card on the menu.</summary>
static class MonthlyCardTemplate
{
    const float Left = 300, Right = 52;

    public static Node Build(UiRect rect, out MonthlyEventPopupWidget widget)
    {
        var card = Kit.Card(rect);
        card.Add(new Button { Transition = ControlTransition.None });
        card.With(out widget);
        widget.m_showAtStart = false;

        var open = new Node("Open", active: false, rect: UiRect.Fill())
        {
            Tile(Kit.PaleSky, Kit.Icon("calendar", UiRect.Box(108, 108), Kit.Teal)),
            Line("monthly.title", 48, out _, FontWeight.Bold, Kit.Ink, -44),
            Line("", 34, out widget.m_dateText, FontWeight.Regular, Kit.SoftInk, -104),
            Kit.Progress(UiRect.Row(22, -182, left: Left, right: Right), out widget.m_progressBar),
            Line("", 28, out widget.m_progressText, FontWeight.Regular, Kit.SoftInk, -206),
            (widget.m_solvedMark = Kit.Box(UiRect.Box(72, 72, 204, -22, Anchor.TopLeft), Kit.Teal, Corners.Round, Kit.Icon("check", UiRect.Box(46, 46), Color.White))),
            new AlbumMonthlyMenuRewardWidget().Build(UiRect.Box(98, 70, 186, 30, Anchor.BottomLeft)),
        };

        var (padlock, cover) = (Kit.Icon("lock", UiRect.Box(100, 100), Kit.Plum), new CanvasGroup());
        var locked = Kit.Box(UiRect.Fill(), Kit.CardColor, Kit.CardCorner,
            Tile(Kit.UsedUp, padlock),
            Line("monthly.title", 48, out _, FontWeight.Bold, Kit.SoftInk, -82),
            Line("", 34, out widget.m_lockedText, FontWeight.Regular, Kit.SoftInk, -146));
        (locked.Name, locked.ActiveSelf) = ("Locked", false);
        locked.Add(cover);

        card.Add(widget.m_lockAnimation = new() { m_lockScaleRoot = padlock });
        card.Add(widget.m_unlockAnimation = new());
        card.Add(widget.m_unlockAnimation.CreateAnimator(clip => clip
            .AppendPause(0.3f)
            .Append(padlock.ScaleTo(1.25f, 0.2f).SetEase(TweenEase.OutBack))
            .Append(() => padlock.GetComponent<Image>()!.Sprite = Resources.Load<Sprite>("lock-open"))
            .AppendPause(0.25f)
            .Append(cover.FadeTo(0, 0.3f))));
        var sparks = Sparks();
        card.Add(open);
        card.Add(locked);
        card.Add(sparks);
        card.Add(widget.m_looks = new()
        {
            m_states =
            [
                (MonthlyEventPopupWidget.Locked, () => Show(isLocked: true, isOpen: false)),
                (MonthlyEventPopupWidget.Unlocking, () => Show(isLocked: true, isOpen: true)),
                (MonthlyEventPopupWidget.Unlocked, () => Show(isLocked: false, isOpen: true)),
            ],
        });
        return card.Lit(Kit.CardCorner);

        // The lock still lies over what it opens, and sparks rise from it.
        void Show(bool isLocked, bool isOpen) => (locked.ActiveSelf, open.ActiveSelf, sparks.ActiveSelf) = (isLocked, isOpen, isLocked && isOpen);
    }

    /// <summary>They rise from the lock while it opens.</summary>
    static Node Sparks() => new("Sparks", active: false, rect: UiRect.Box(208, 208, 156, anchor: Anchor.Left, pivot: Anchor.Center))
    {
        new ParticleSystem(new()
        {
            Sprite = Resources.Load<Sprite>("spark"), IsLooping = true, Rate = 30, Area = new(180, 120), Direction = (75, 105), Speed = (80, 220), Life = (0.4f, 0.8f),
            Size = (18, 38), Spin = (-120, 120), StartColor = Kit.Gold, SizeOverLife = AnimationCurve.Straight(0, 1, 1, 0),
        }),
    };

    static Node Tile(Color color, Node icon) => Kit.Box(UiRect.Box(208, 208, 52, anchor: Anchor.Left), color, 36, icon);

    static Node Line(string text, float size, out Glyphora label, FontWeight weight, Color color, float y) =>
        Kit.Text(text, size, out label, weight, color, UiRect.Row(64, y, left: Left, right: Right), HorizontalAlignment.Left).OneLine();
}
