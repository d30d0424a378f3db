using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;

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

    [Inject] TournamentBotsConfig Names { get; set; } = null!;

    bool IsUser => m_participant is not RegattaBotData;

    public void Initialize(RegattaPlayerData participant, int place, RegattaRemoteData settings)
    {
        var (done, max) = ((int)participant.Progress, (int)settings.ProgressCountToComplete);
        (m_participant, m_targetX) = (participant, done < max ? float.Lerp(StartX, LineX, done / Math.Max(max - 1f, 1)) : HarbourX);
        m_medal.SetPlace(place);
        m_nicknameField.SetText(IsUser ? Terms.Translate(RegattaDataModel.UserName) : Names.Translate(participant.PlayerName));
        m_completedLevelsField.SetText($"{done}");
        if (IsUser) (m_sail.Color, m_nicknameField.Color, m_water.BorderWidth) = (Kit.Teal, Kit.TealEdge, 6);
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
