using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Regatta;

/// <summary>The lane of one boat. It touches the line one level before the end, and crosses it only when it has finished.</summary>
public sealed class RegattaRatingItemWidget : UiComponent
{
    internal const float StartX = 150, LineX = 520, HarbourX = 590;
    const float SailTime = 0.7f;

    [Wired] internal Glyphora m_nicknameField = null!, m_completedLevelsField = null!;
    [Wired] internal Shape m_water = null!;
    [Wired] internal Image m_sail = null!;
    [Wired] internal UiRect m_boat = null!;
    [Wired] internal Node m_finishLine = null!;
    [Wired] internal RegattaMedalWidget m_medal = null!;
    [Wired] internal RegattaRewardItem m_rewardItem = null!;

    RegattaPlayerData m_participant = null!;
    float m_targetX;

    bool IsUser => m_participant is not RegattaBotData;

    public void Initialize(RegattaPlayerData participant, int place, RegattaRemoteData settings)
    {
        var (done, max) = ((int)participant.Progress, (int)settings.ProgressCountToComplete);
        (m_participant, m_targetX) = (participant, done < max ? float.Lerp(StartX, LineX, done / Math.Max(max - 1f, 1)) : HarbourX);
        m_medal.SetPlace(place);
        m_nicknameField.SetText(IsUser ? Terms.Translate(RegattaDataModel.UserName) : participant.PlayerName);
        m_completedLevelsField.SetText($"{done}");
        if (IsUser) (m_sail.Color, m_nicknameField.Color, m_water.BorderWidth) = (Kit.Teal, Kit.Teal, 6);
        m_rewardItem.Initialize(place, isSurprise: settings.SegmentReward);

        if (participant is not { IsCompleted: true, NeedShowCompleteAnimation: false }) return;
        m_boat.AnchoredPosition = m_boat.AnchoredPosition with { X = m_targetX };
        m_rewardItem.SetWinState();
    }

    /// <param name="isFirstLook">The player has to find their boat.</param>
    public void PlayProgressAnimation(bool isFirstLook)
    {
        var sequence = new Sequence(this).AppendPause(Kit.ArriveTime).Append(m_boat.MoveXTo(m_targetX, SailTime).SetEase(TweenEase.InOutSine));
        if (m_participant is { IsCompleted: true, NeedShowCompleteAnimation: true })
            sequence.Append(m_medal.Pulse()).Join(m_finishLine.Swell(1.25f)).Join(() => m_rewardItem.PlayWinAnimation(IsUser));
        if (isFirstLook && IsUser) m_boat.Node.ScaleTo(1.12f, 0.6f).SetEase(TweenEase.InOutSine).SetLoops(6, LoopKind.BackAndForth).SetId(this);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}

/// <summary>The chest of a winning place. A tap shows for a while what is in it.</summary>
public sealed class RegattaRewardItem : UiComponent
{
    const float ShowingDuration = 3;

    [Wired] internal UIButtonWidget m_button = null!;
    [Wired] internal Node m_infoRoot = null!, m_chest = null!, m_wonMark = null!;
    [Wired] internal Image m_chestImage = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;
    [Wired] internal ParticleSystem m_userWinFX = null!;

    [Inject] RegattaProvider Provider { get; set; } = null!;

    public void Initialize(int place, bool isSurprise)
    {
        (Node.ActiveSelf, m_button.Interactable) = (place <= Provider.GetCountWinningPlaces(), !isSurprise);
        m_chestImage.Sprite = Resources.Load<Sprite>(place switch { 1 => "prize-gold", 2 => "prize-silver", _ => "prize-bronze" });
        if (!Node.ActiveSelf || isSurprise) return;

        m_rewardWidget.SpawnRewards(Provider.GetRewards(place));
        m_rewardWidget.ShowAllRewards();
    }

    /// <summary>A second tap closes it, and so does one on another chest.</summary>
    public void ToggleInfo(bool isTapped)
    {
        Tweens.Kill(this);
        if (!(m_infoRoot.ActiveSelf = isTapped && !m_infoRoot.ActiveSelf)) return;

        new Sequence(this).Append(m_infoRoot.DOScale(Kit.PopIn(), reset: true)).AppendPause(ShowingDuration)
            .Append(m_infoRoot.DOScale(Kit.PopOut())).Append(() => m_infoRoot.ActiveSelf = false);
    }

    public void SetWinState() => (m_button.Interactable, m_infoRoot.ActiveSelf, m_chest.ActiveSelf, m_wonMark.ActiveSelf) = (false, false, false, true);

    public void PlayWinAnimation(bool isUser)
    {
        if (!Node.ActiveSelf) return;

        SetWinState();
        m_wonMark.DOScale(Kit.PopIn(), reset: true);
        if (isUser) m_userWinFX.Play();
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}

sealed class RegattaRatingItemTemplate : Template<RegattaRatingItemWidget>
{
    const float Height = 150, Square = 25;

    protected override Node Build(RegattaRatingItemWidget lane)
    {
        var boat = RegattaKit.Boat(lane.m_boat = Place(104, RegattaRatingItemWidget.StartX, -18), Kit.Plum, out lane.m_sail);
        boat.Add(Kit.Text("", 30, out lane.m_completedLevelsField, FontWeight.ExtraBold, Color.White, UiRect.Box(50, 40, -16, -6)));
        return new("Lane", rect: UiRect.Box(100, Height))
        {
            lane, (lane.m_water = new Shape { Color = RegattaKit.Water, Corners = 36, BorderColor = Kit.Teal, RaycastTarget = false }),
            (lane.m_finishLine = FinishLine()), RegattaKit.Medal(Place(64, 52, 0), out lane.m_medal),
            Kit.Text("", 30, out lane.m_nicknameField, FontWeight.Bold, Kit.Ink, UiRect.Row(42, -4, left: 104), HorizontalAlignment.Left),
            boat, Reward(lane.m_rewardItem = new()),
        };
    }

    static UiRect Place(float size, float x, float y) => UiRect.Box(size, size, x, y, Anchor.Left, Anchor.Center);

    static Node FinishLine() => new("Finish", rect: UiRect.Box(Square, Height, RegattaRatingItemWidget.LineX + 50, anchor: Anchor.Left))
    {
        Enumerable.Range(1, 10).Select(row =>
            Kit.Box(UiRect.Box(Square / 2, Square / 2, (row % 2 - 0.5f) * Square / 2, (row - 5.5f) * Square / 2), Color.White)),
    };

    static Node Reward(RegattaRewardItem item)
    {
        item.m_chest = new Node("Chest", rect: UiRect.Fill())
        {
            new TouchArea(), new Button { Transition = ControlTransition.None },
            ContestKit.Picture("", UiRect.Box(116, 116), out item.m_chestImage),
        }.Lit(28).With(out item.m_button);
        item.m_infoRoot = Kit.Card(UiRect.Box(500, 170, -130, anchor: Anchor.Right), RewardTemplates.Row(UiRect.Box(0, 0), out item.m_rewardWidget));
        item.m_rewardWidget.Node.LocalScale = new(0.75f);
        item.m_wonMark = Kit.Icon("trophy", UiRect.Box(72, 72), Kit.GoldEdge);
        item.m_infoRoot.ActiveSelf = item.m_wonMark.ActiveSelf = false;
        return new("Reward", rect: UiRect.Box(124, 124, -12, anchor: Anchor.Right))
        {
            item, item.m_chest, item.m_wonMark, RewardTemplates.Sparks(out item.m_userWinFX, reach: 0.6f), item.m_infoRoot,
        };
    }
}
