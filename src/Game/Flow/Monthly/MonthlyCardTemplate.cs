/*
 * Builds the calendar's menu card as a tree of nodes and hands the parts that change to the
 * MonthlyEventPopupWidget. Two layers share the card: an open one with date, progress and reward,
 * and a locked one with the padlock. Show switches both layers and the sparks for the widget's
 * three states. While unlocking, both layers are active, so that the clip can fade the upper one
 * away from the lower.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>The calendar's card on the menu.</summary>
static class MonthlyCardTemplate
{
    public static Node Build(out MonthlyEventPopupWidget widget)
    {
        var card = MenuCard.Wide();
        card.Add(new Button { Transition = ControlTransition.None });
        card.With(out widget);
        widget.m_showAtStart = false;

        // Starts inactive, like the locked layer and the sparks; nothing but the bare card shows
        // until a state is applied.
        var open = new Node("Open", active: false, rect: UiRect.Fill())
        {
            MenuCard.Tile(Kit.PaleSky, MenuCard.Icon("calendar", Kit.Teal)),
            MenuCard.Title("monthly.title", -16, out _),
            MenuCard.Note("", -72, out widget.m_dateText),
            Kit.Progress(UiRect.Row(14, -130, left: MenuCard.Left, right: MenuCard.Right), out widget.m_progressBar),
            MenuCard.Note("", -152, out widget.m_progressText),
            (widget.m_solvedMark = Kit.Box(UiRect.Box(48, 48, 124, -26, Anchor.TopLeft), Kit.Teal, Corners.Round, Kit.Icon("check", UiRect.Box(32, 32), Color.White))),
            (widget.m_albumReward = new()).Build(UiRect.Box(70, 50, 104, 22, Anchor.BottomLeft)),
        };

        // Held in variables because the unlock clip needs them again: it scales the padlock and
        // swaps its sprite, and fades the cover.
        var (padlock, cover) = (MenuCard.Icon("lock", Kit.Plum), new CanvasGroup());
        var locked = Kit.Box(UiRect.Fill(), Kit.CardColor, Kit.CardCorner,
            MenuCard.Tile(Kit.UsedUp, padlock),
            MenuCard.Title("monthly.title", -50, out _, Kit.SoftInk),
            MenuCard.Note("", -112, out widget.m_lockedText));
        (locked.Name, locked.ActiveSelf) = ("Locked", false);
        // The group sits on the locked layer itself, so one fade takes its tile, title and note
        // along.
        locked.Add(cover);

        card.Add(widget.m_lockAnimation = new() { m_lockScaleRoot = padlock });
        card.Add(widget.m_unlockAnimation = new());
        // The steps run in turn: 0.3 s of rest, 0.2 s of swelling, the change to the open lock,
        // 0.25 s of rest and 0.3 s of fading, about 1.05 s in all. At the end the locked layer is
        // transparent but still active, until the Unlocked state turns it off.
        card.Add(widget.m_unlockAnimation.CreateAnimator(clip => clip
            .AppendPause(0.3f)
            .Append(padlock.ScaleTo(1.25f, 0.2f).SetEase(TweenEase.OutBack))
            .Append(() => padlock.GetComponent<Image>()!.Sprite = Resources.Load<Sprite>("lock-open"))
            .AppendPause(0.25f)
            .Append(cover.FadeTo(0, 0.3f))));
        var sparks = Sparks();
        // The order of the next three makes the layers: the locked one must follow the open one to
        // cover it, and the sparks come last to lie over the padlock.
        card.Add(open);
        card.Add(locked);
        card.Add(sparks);
        // Sparks need both flags. Locked passes true and false and Unlocked false and true, so
        // they show in Unlocking alone.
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
    static Node Sparks() => new("Sparks", active: false, rect: UiRect.Box(132, 132, 98, anchor: Anchor.Left, pivot: Anchor.Center))
    {
        new ParticleSystem(new()
        {
            Sprite = Resources.Load<Sprite>("spark"), IsLooping = true, Rate = 30, Area = new(180, 120), Direction = (75, 105), Speed = (80, 220), Life = (0.4f, 0.8f),
            Size = (18, 38), Spin = (-120, 120), StartColor = Kit.Gold, SizeOverLife = AnimationCurve.Straight(0, 1, 1, 0),
        }),
    };
}
