using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Tournament;

/// <summary>The chest of a place, and what is in it.</summary>
public sealed class TournamentRewardChestWidget : UiComponent
{
    [Wired] internal ChestEventAnimationController m_chest = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;
    [Wired] internal Glyphora m_placeText = null!;

    public void SetPlace(int place) => m_placeText.SetText(ContestKit.NameOfPlace(place));

    /// <summary>Fills it. Its lid lifts a little now and then until it is opened.</summary>
    public void SpawnRewardItems(IEnumerable<RewardData> rewards)
    {
        m_rewardWidget.SpawnRewards(rewards);
        m_rewardWidget.HideAllRewards();
        m_chest.PlayCompletedAnimation();
    }

    /// <param name="onOpened">Called at once: the rewards are the player's before anything moves.</param>
    public void PlayOpenAnimation(Action onOpened, Action onEnded)
    {
        m_rewardWidget.GrantRewards();
        onOpened();
        m_placeText.FadeTo(0, 0.35f).SetId(this);
        m_chest.PlayOpenAnimation(() => m_rewardWidget.PlayRewardAnimation(onEnded));
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
