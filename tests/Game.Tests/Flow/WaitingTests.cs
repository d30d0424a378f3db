/*
 * Checks the menu when levels are missing and the cover that hides the building of a level. Both
 * tests run the game's real screens through a ScreenHost and look at the widgets in the scene. The
 * first moves the player's progress and switches the server off and on, the second shows and hides
 * the loading cover twice.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Tests.Flow;

/// <summary>What the player sees while levels are fetched and built.</summary>
public sealed class WaitingTests
{
    [Fact]
    public void Missing_levels_are_asked_for_again_until_they_come_and_not_after_the_last()
    {
        using var host = new Screens.ScreenHost();
        var (menu, progress) = (Scene.FindFirst<EndlessModeWidget>()!, host.Get<EndlessStorageModel>().Data);
        var block = menu.m_noEndlessLevelsRoot;
        host.Game.Server.IsOnline = false;
        // The server is offline by now, so the levels around index 55 cannot be fetched and the
        // block takes the place of the start button.
        GoTo(levelIndex: 55);
        Assert.Equal(("The next quotes are missing", false), (block.m_titleText.RawText.ToString(), menu.m_startButtonRoot.ActiveSelf));

        host.Game.Server.IsOnline = true;
        // Nothing here asks for the levels again: the menu has to do so itself within 720 frames.
        host.Game.Until(() => menu.m_startButtonRoot.ActiveSelf, frames: 12 * 60);
        Assert.Equal(("Chapter 6", false), (menu.m_chapterCard!.m_titleText.RawText.ToString(), block.Node.ActiveSelf));

        // Indexes begin at zero, so the count itself is one past the last level. There is nothing
        // to wait for there, and the refresh button is gone.
        GoTo(host.Get<EndlessLevelsCountProvider>().GetMaxLevelsCount());
        Assert.Equal(("You have solved them all", false), (block.m_titleText.RawText.ToString(), block.m_refreshButtonWidget.Node.ActiveSelf));

        void GoTo(int levelIndex)
        {
            // The three pointers move together, so that the level is the current one and also the
            // furthest one reached.
            progress.CurrentLevelIndex.Value = progress.CurrentLevelPointer.Value = progress.LastMaxLevelPointer.Value = levelIndex;
            // Hiding and showing makes the menu take up the new progress, and a few frames let it
            // settle before the checks.
            menu.Hide();
            menu.Show();
            host.Wait(3);
        }
    }

    [Fact]
    public void The_cover_is_whole_before_a_level_is_built_and_tells_something_else_each_time()
    {
        using var host = new Screens.ScreenHost();
        var (loading, start) = (host.Get<IGameplayLoadingCore>(), Scene.FindFirst<EndlessModeStartButtonWidget>()!);
        var texts = new List<string>();
        for (var i = 0; i < 2; i++)
        {
            var shown = loading.ShowLoading();
            host.Game.Until(() => shown.IsCompleted);
            var cover = Scene.FindFirst<GameplayLoadingPanel>()!;
            // At the moment ShowLoading completes, the cover must be fully opaque and the start
            // button out of reach. A cover still fading in would let the building show through.
            Assert.Equal((1, false), (cover.Node.GetComponent<CanvasGroup>()!.Alpha, start.IsWithinReach()));
            texts.Add(cover.m_loadingWidget.m_subTitleText.RawText.ToString());

            // Hiding has to be complete when the call returns, and one frame later the button can
            // be reached again.
            Assert.True(loading.HideLoading().IsCompleted);
            host.Wait(1);
            Assert.True(start.IsWithinReach());
        }
        // Except works on sets: it drops the empty text and also repeated ones. A count of 2
        // therefore means two different texts, neither of them empty.
        Assert.Equal(2, texts.Except([""]).Count());
    }
}
