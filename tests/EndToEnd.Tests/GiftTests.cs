/*
 * Follows one gift through the campaign by setting the number of solved levels, restarting and
 * reading the gift's slider and stored target. The last step is really played, and the reward is
 * then left lying over a restart before it is opened.
 */
using Zarnock.Engine.Input;
using Zarnock.Game.Events.Gifts;
using Zarnock.Game.Ui.Panels;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The gift on the way through the campaign, as it is shipped.</summary>
public sealed class GiftTests() : DatedGameTests("ferrowisp_gift_remote_data")
{
    FerrowispGiftStorage Stored => Get<FerrowispGiftStorageModel>().Data;

    [Fact]
    public void It_comes_nearer_with_each_level_waits_over_a_restart_is_given_once_and_the_next_lies_ahead()
    {
        Start(month: 5, day: 5, solved: 3);
        Played.WaitForMenu();
        Assert.False(IsThere<FerrowispGiftWidget>());
        SetSolved(4);
        Restart();
        // Three solved levels show no gift; the fourth brings it, empty and with level 13 as its
        // target.
        Assert.Equal((0, 13), (Played.WaitFor<FerrowispGiftWidget>().SliderValue, Stored.TargetGiftLevel));

        SetSolved(11);
        Restart();
        Played.WaitForMenu();
        Assert.InRange(Played.WaitFor<FerrowispGiftWidget>().SliderValue, 0.5, 0.9);
        Played.StartLevel();
        Played.SolveLevel();
        Played.Press(Key.Return);
        Played.WaitUntil(() => PlayedGame.Find<FerrowispGiftWidget>()?.SliderValue == 1 && IsThere<FerrowispGiftRewardPanel>(), "for the last step");

        Restart();
        // Read before the gift is opened, so the two hints added afterwards can only be its
        // content.
        var hints = Hints;
        PressWhenReachable(Key.Escape, Played.WaitFor<FerrowispGiftRewardPanel>().m_rewardGiftWidget.m_openButton);
        CloseAll();
        Assert.Equal((hints + 2, 0), (Hints, PlayedGame.Find<FerrowispGiftWidget>()!.SliderValue));
        // Asked for twice, it goes without a word.
        Get<UIManager>().ShowPanel<FerrowispGiftRewardPanel>(new FerrowispGiftRewardPanelData(2));
        Played.Wait(2);
        Assert.False(IsThere<FerrowispGiftRewardPanel>());
        Restart();
        CloseAll();
        // The hints have not grown again, and the target has moved on from 13 to at least 21.
        Assert.Equal((hints + 2, true), (Hints, Stored.TargetGiftLevel >= 21));
    }
}
