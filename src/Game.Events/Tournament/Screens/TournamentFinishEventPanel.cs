/*
 * Closes a tournament for the player. InitializePanel settles the final place and looks up its
 * prize: without one it finishes the tournament right there, with one it puts up a chest.
 * OnCloseClick then opens that chest, which grants the rewards and finishes the tournament before
 * its animation runs, and closes the panel after it. Whether m_chest is null decides between the
 * two ways.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Tournament;

/// <summary>Tells the player's final place. One without a prize ends the tournament at once, one with a prize when its chest is opened.</summary>
public sealed class TournamentFinishEventPanel : BaseEventFinishPanel
{
    [Wired] internal Node m_noPlaceRoot = null!, m_hasPlaceRoot = null!, m_firstPlaceCrown = null!;
    [Wired] internal Glyphora m_noPlaceText = null!;

    TournamentRewardChestWidget? m_chest;
    TournamentRemoteRewardData? m_rewardData;
    /// <summary>
    /// Set by the first tap on closing, so a second one can't grant the rewards again during the
    /// animation.
    /// </summary>
    bool m_isAnswered;

    [Inject] TournamentController Controller { get; set; } = null!;
    [Inject] TournamentProvider Provider { get; set; } = null!;
    [Inject] TournamentStorageModel Storage { get; set; } = null!;
    [Inject] TournamentAnalyticsProvider Analytics { get; set; } = null!;
    [Inject] GetItemAnalyticsService ItemAnalytics { get; set; } = null!;
    [Inject] IAudioManager Audio { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;

    protected override void InitializePanel()
    {
        if (GetEventData() is null)
        {
            // With no event there is nothing to tell, so the base class closes the panel and the
            // chest logic is passed over.
            base.OnCloseClick();
            return;
        }
        Controller.BotsController?.ForceUpdateBots();
        // Rivals are moved on first, so that the place is final. It is stored because the
        // analytics report reads it from there.
        var place = Storage.Data.PlayerPlace = Controller.GetPlayerPlace();
        Storage.Save();

        var hasPrize = Provider.TryGetRewardData(place, out m_rewardData);
        (m_hasPlaceRoot.ActiveSelf, m_noPlaceRoot.ActiveSelf, m_firstPlaceCrown.ActiveSelf) = (hasPrize, !hasPrize, place == 1);
        m_okButton.SetText(Terms.Translate(hasPrize ? "reward.open" : "Ok"));
        m_noPlaceText.SetText(ContestKit.NameOfPlace(place));
        if (m_rewardData is null)
        {
            // m_chest stays null on this way, so the button merely closes.
            FinishTournament(TournamentReports.Lose);
            return;
        }
        Audio.PlaySound("won").Forget();
        // A prize of a kind that has no picture is given all the same.
        m_chest = Container.Instantiate(Provider.TryGetRewardVisualData(place, out var visual) ? visual.RewardChestWidget : new TournamentRewardChestTemplate("prize-carton"),
            m_hasPlaceRoot);
        m_chest.SpawnRewardItems(m_rewardData.RewardDataList);
        m_chest.SetPlace(place);
        // The chest was added after the crown and would cover it.
        m_firstPlaceCrown.MoveLast();
    }

    protected override void OnCloseClick()
    {
        if (m_isAnswered) return;
        m_isAnswered = true;
        if (m_chest is null)
        {
            base.OnCloseClick();
            return;
        }
        m_okButton.Retire();
        m_closeButton.Retire();
        m_firstPlaceCrown.ActiveSelf = false;
        m_chest.PlayOpenAnimation(() => FinishTournament(TournamentReports.Win), base.OnCloseClick);
        // The reward data can't be null here, since a chest is made only after that check.
        ItemAnalytics.SendGetItemAnalyticsEvent(m_rewardData!.RewardDataList, "free", "tournament", "");
    }

    void FinishTournament(string outcome)
    {
        // Reported before the event is finished, as the report needs its record and sends nothing
        // for null.
        Analytics.SendTournamentEvent(GetEventData(), outcome);
        FinishEvent(sendCompletedEvent: true);
        Controller.FinishTournament();
    }
}
