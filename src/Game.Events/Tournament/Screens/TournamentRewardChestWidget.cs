using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Tournament;

/// <summary>The chest of a place, and what is in it.</summary>
public sealed class TournamentRewardChestWidget : UiComponent
{
    [Wired] internal Node m_chest = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;
    [Wired] internal Glyphora m_placeText = null!;
    internal string m_placeTextKey = "PlaceN";

    public void SetPlace(int place) => m_placeText.SetText(Terms.Translate(m_placeTextKey, place));

    /// <summary>Fills it. It wobbles now and then until it is opened.</summary>
    public void SpawnRewardItems(IEnumerable<RewardData> rewards)
    {
        m_rewardWidget.SpawnRewards(rewards);
        m_rewardWidget.HideAllRewards();
        new Sequence(this).AppendPause(1.2f).Append(m_chest.PunchRotation(new(0, 0, 4), 0.5f, vibrato: 6)).SetLoops(-1);
    }

    /// <param name="onOpened">Called at once: the rewards are the player's before anything moves.</param>
    public void PlayOpenAnimation(Action onOpened, Action onEnded)
    {
        m_rewardWidget.GrantRewards();
        onOpened();
        Tweens.Kill(this);
        new Sequence(this)
            .Append(m_chest.ScaleTo(0, 0.35f).SetEase(TweenEase.InBack))
            .Join(m_placeText.FadeTo(0, 0.35f))
            .Append(() => m_rewardWidget.PlayRewardAnimation(onEnded));
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
