using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Rewards;

/// <summary>The ways in which screens show rewards.</summary>
public static class RewardTemplates
{
    /// <summary>Large cards for a darkened screen, all at once.</summary>
    public static Node Cards(UiRect rect, out RewardWidget widget) => new("Rewards", rect: rect)
    {
        (widget = new RewardWidget { m_rewardAnimationType = ERewardAnimationType.Together, m_defaultContainerWidget = Template.Of<GiftContainerTemplate>() }),
    };

    /// <summary>The same cards one kind after another, each with a burst of sparks.</summary>
    public static Node Chain(UiRect rect, out RewardWidget widget)
    {
        var cards = Template.Of<GiftContainerTemplate>();
        widget = new RewardWidget
        {
            m_defaultContainerWidget = cards,
            m_combinationSettings = [new(cards, RewardType.Hint, RewardType.Life, RewardType.SkipIt), new(cards, RewardType.Picture)],
        };
        return new("Rewards", rect: rect) { widget, Sparks(out widget.m_uiParticle) };
    }

    /// <summary>A row of small pictures with their amounts, for a light card: 200 high, and up to 560 wide.</summary>
    public static Node Row(UiRect rect, out RewardWidget widget) => new("Rewards", rect: rect)
    {
        (widget = new RewardWidget { m_rewardAnimationType = ERewardAnimationType.Together, m_defaultContainerWidget = Template.Of<OfferContainerTemplate>() }),
    };

    public static Node Sparks(out ParticleSystem sparks, float reach = 1) => new("Sparks")
    {
        (sparks = new(new ParticleSettings
        {
            Sprite = Resources.Load<Sprite>("spark"), Bursts = [new(0, 22)], Duration = 0.2f, Life = (0.5f, 1), Speed = (500 * reach, 1000 * reach), Drag = 0.9f,
            Size = (24, 56), Spin = (-180, 180), StartColor = Kit.Gold, SizeOverLife = AnimationCurve.Straight(0, 1, 1, 0),
        }, playsByItself: false)),
    };

    /// <summary>A picture and a number that slide in from the upper edge, and stay above all titles.</summary>
    public static Node Counter(string icon, out RewardCounterWidget counter, float x = 0)
    {
        var (outside, inside) = (new Vector2(x, 140), new Vector2(x, -28));
        var picture = Kit.Icon(icon, UiRect.Box(84, 84, 26, anchor: Anchor.Left), Color.White);
        counter = new RewardCounterWidget
        {
            m_movementRoot = UiRect.Box(270, 120, outside.X, outside.Y, Anchor.Top), m_flyItemTargetSource = picture, m_iconSource = picture.GetComponent<Image>()!,
            m_showParameters = new TweenAnchorMoveParameters { DefaultPosition = outside, TargetPosition = inside }.Lasting(Kit.ArriveTime, TweenEase.OutCubic),
            m_hideParameters = new TweenAnchorMoveParameters { DefaultPosition = inside, TargetPosition = outside }.Lasting(0.2f, TweenEase.InQuad, delay: 0.3f),
        };
        var pill = Kit.Pill(counter.m_movementRoot, picture, Kit.Text("", 52, out counter.m_counter, FontWeight.Bold, rect: UiRect.Fill(left: 110, right: 30)).OneLine());
        pill.Add(counter);
        return pill;
    }

    /// <summary>What flies to a counter. The node is to lie above all else of its panel.</summary>
    public static Node Flights(string icon, out TransformPool pool)
    {
        var node = new Node("Flights", rect: UiRect.Fill()) { new MayCover("It flies past.") };
        pool = new(node, () => Kit.Icon(icon, UiRect.Box(96, 96), Color.White));
        return node;
    }

    /// <summary>Brisk enough to be seen several times a day.</summary>
    public static FlyItemLogic Flight() => new() { FlyTime = 0.55f, WaitTime = 0.25f, AnimType = TweenEase.InOutSine, ExplosionRadius = new(150) };

    /// <summary>A box under a title, for a darkened screen that it fills. Its button, a touch anywhere and Escape all open it.</summary>
    public static Node Gift(string title, out RewardGiftWidget gift)
    {
        gift = new RewardGiftWidget { m_lid = UiRect.Box(520, 280, 0, 190), m_box = UiRect.Box(440, 340, 0, -90) };
        gift.m_present = new("Present", rect: UiRect.Box(600, 700, 0, 40))
        {
            (gift.m_presentGroup = new CanvasGroup()), Kit.Icon("gift-box", gift.m_box, Color.White), Kit.Icon("gift-lid", gift.m_lid, Color.White),
        };
        var invitation = new Node("Invitation", rect: UiRect.Fill())
        {
            (gift.m_invitation = new CanvasGroup()),
            new Node("Anywhere", rect: UiRect.Fill()) { new TouchArea(), (gift.m_closeButton = new Button { Transition = ControlTransition.None, Navigation = default }) },
            Kit.Text(title, 84, FontWeight.ExtraBold, Color.White, UiRect.Box(960, 120, 0, 560)).OneLine(),
            Kit.SecondButton("reward.open", out gift.m_openButton, UiRect.Box(620, 170, 0, -420)),
        };
        return new("Gift", rect: UiRect.Fill()) { gift, new BackKey(gift.m_openButton), gift.m_present, Chain(UiRect.Box(0, 0, 0, 40), out gift.m_rewardWidget), invitation };
    }
}

sealed class GiftContainerTemplate : Template<GiftRewardItemContainerWidget>
{
    protected override Node Build(GiftRewardItemContainerWidget container)
    {
        container.m_arrangements = [(1, 1.35f), (2, 1.15f), (3, 1), (2, 1), (3, 1), (3, 1), (4, 0.78f)];
        return new("Cards", rect: UiRect.Box(0, 0)) { container };
    }
}

sealed class OfferContainerTemplate : Template<OfferRewardItemContainerWidget>
{
    protected override Node Build(OfferRewardItemContainerWidget container)
    {
        container.m_arrangements = [(3, 0.58f), (3, 0.58f), (3, 0.58f), (4, 0.44f), (6, 0.36f)];
        return new("Row", rect: UiRect.Box(0, 0)) { container };
    }
}
