using R3;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

/// <summary>The button of one offer, with a bar for the time that it has left. It goes by itself, and asks nothing of a player who ignores it.</summary>
public sealed class ImpulsiveRewardedBonusWidget : UIButtonWidget
{
    [Wired] internal Image m_icon = null!;
    [Wired] internal Slider m_timeBar = null!;

    ImpulsiveRewardedBonus? m_bonus;

    [Inject] ImpulsiveRewardedCore Core { get; set; } = null!;
    [Inject] IAdsModule AdsModule { get; set; } = null!;
    [Inject] RewardGiver Giver { get; set; } = null!;
    [Inject] BoosterActivation BoosterActivation { get; set; } = null!;
    [Inject] GameBoosterDataProvider Boosters { get; set; } = null!;

    public void Offer(ImpulsiveRewardedBonus bonus)
    {
        m_bonus = bonus;
        var (icon, title) = bonus.BonusType switch
        {
            EImpulsiveRewardedBonusType.Hints => ("reward-hint", $"+{bonus.BonusData.RewardCount}"),
            EImpulsiveRewardedBonusType.ExtraError => ("booster-mistakes", Terms.Translate("bonus.extra_error")),
            _ => ("booster-twins", Terms.Translate("booster.highlight")),
        };
        m_icon.Sprite = Resources.Load<Sprite>(icon);
        SetText(title);
        Node.DOScale(Kit.PopIn(), reset: true).OnComplete(() => bonus.IsRunning = true);
    }

    protected override void Button_OnClick()
    {
        if (m_bonus is not { IsRunning: true } bonus) return;
        base.Button_OnClick();
        ClaimForVideo(bonus).Forget();
    }

    async Task ClaimForVideo(ImpulsiveRewardedBonus bonus)
    {
        bonus.IsRunning = false;
        if (await AdsModule.RewardedAdsModule.Watch(ImpulsiveRewardedAnalytics.Placement)) ClaimReward(bonus);
        else bonus.IsRunning = true;
    }

    protected override void OnUpdate()
    {
        if (m_bonus is null) return;
        m_timeBar.Value = m_bonus.ShareLeft;
        if (!m_bonus.IsOver) return;
        m_bonus = null;
        Tweens.Kill(Node);
        Node.DOScale(Kit.PopOut()).OnComplete(Node.Destroy);
    }

    void ClaimReward(ImpulsiveRewardedBonus bonus)
    {
        // The counter of mistakes, and the board, hear of their bonuses from the core.
        if (!Core.Claim(bonus)) return;
        if (bonus.BonusType == EImpulsiveRewardedBonusType.Hints)
            Giver.Give([new() { RewardType = RewardType.Hint, Value = bonus.BonusData.RewardCount }]);
        else if (bonus.BonusType == EImpulsiveRewardedBonusType.HighlightCells && Boosters.GetLevelBoosterConfig("highlight") is { } lines)
            BoosterActivation.ActivateBooster(lines, onActivated: null, onUsed: null).Forget();
    }
}

/// <summary>The place on a level's screen where offers appear, one above the other.</summary>
public sealed class ImpulsiveRewardedBonusPlace : UiComponent
{
    const float RoomForNeighbour = 150;

    [Wired] internal Node m_neighbour = null!;

    float m_floor;
    IDisposable? m_subscription;

    [Inject] ImpulsiveRewardedCore Core { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;

    /// <param name="rect">The offers stand on its lower edge.</param>
    /// <param name="neighbour">Has the same place. While it is there, they stand above it.</param>
    public static Node Create(UiRect rect, Node neighbour) => new("Bonuses", rect: rect)
    {
        new ImpulsiveRewardedBonusPlace { m_neighbour = neighbour, m_floor = rect.AnchoredPosition.Y },
        new ColumnLayout { Alignment = Anchor.BottomRight, Spacing = 24 },
    };

    protected override void OnUpdate()
    {
        var (rect, height) = (Node.Rect!, m_floor + (m_neighbour.ActiveSelf ? RoomForNeighbour : 0));
        if (rect.AnchoredPosition.Y != height) rect.AnchoredPosition = rect.AnchoredPosition with { Y = height };
    }

    protected override void OnEnabled() =>
        m_subscription = Core.BonusCreatedCommand.Subscribe(bonus => Container.Instantiate(Template.Of<ImpulsiveRewardedBonusTemplate>(), Node).Offer(bonus));

    protected override void OnDisabled() => m_subscription?.Dispose();
}

sealed class ImpulsiveRewardedBonusTemplate : Template<ImpulsiveRewardedBonusWidget>
{
    protected override Node Build(ImpulsiveRewardedBonusWidget widget)
    {
        var button = Kit.RaisedButton(UiRect.Box(340, 116), Kit.CardColor, Kit.Gold, out widget.m_targetButton,
            new Node("Icon", rect: UiRect.Box(80, 80, 22, anchor: Anchor.Left)) { (widget.m_icon = new Image { PreservesAspect = true, RaycastTarget = false }) },
            Kit.Text("", 36, out var title, FontWeight.Bold, rect: UiRect.Fill(left: 108, bottom: 34, right: 20, top: 12)).OneLine(),
            Kit.Progress(UiRect.Row(10, 20, 0, left: 118, right: 44), out widget.m_timeBar),
            Kit.Box(UiRect.Box(50, 50, 14, -8, Anchor.TopLeft, Anchor.Center), Kit.Gold, Corners.Round, Kit.Icon("notice", UiRect.Box(26, 26, 2), Color.White)));
        (widget.m_buttonText, widget.m_targetButton.Navigation) = (title, default);
        button.Add(widget);
        return button;
    }
}
