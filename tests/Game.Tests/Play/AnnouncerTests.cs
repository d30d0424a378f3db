/*
 * Checks the popup that tells players what share of them solved a level at the first try. One test
 * walks the same level through the reasons to stay silent and the ways to be cut short, changing
 * the configuration between calls. Announce runs a showing to its natural end, and AssertEndsWith
 * breaks one off.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;
using Zarnock.Player;

namespace Zarnock.Game.Tests.Play;

public sealed class AnnouncerTests(LevelHost host) : IClassFixture<LevelHost>
{
    [Fact]
    public void Players_hear_how_many_solved_a_level()
    {
        var signals = 0;
        host.Container.Resolve<SignalBus>().Subscribe<AnnouncerShowSignal>(() => signals++);
        var config = host.Container.Resolve<AnnouncerConfig>();
        var level = LevelScreen.Level("a lamp", "");
        Assert.Null(Announce());
        level.GetCurrentLevelVariant()!.PassedLevelFirstTry = 41.5f;
        Assert.Contains("41.5%", Announce());

        config.m_cooldownInMinutes = 30;
        Assert.Null(Announce());
        // Without this the popup just shown would hold back the next two.
        config.m_cooldownInMinutes = 0;
        // Who leaves the level has heard enough of it.
        AssertEndsWith(() => host.Container.Signals.Fire(new LevelExitSignal(IsLevelLose: false, "")));
        AssertEndsWith(() => host.Container.Resolve<UIManager>().HidePanel<AnnouncerPopupPanel>(hideInstant: true));

        config.m_availableLevel = 1000;
        Assert.Null(Announce());
        // The signal is fired for each attempt, shown or not: four calls of Announce and two of
        // AssertEndsWith.
        Assert.Equal(6, signals);

        void AssertEndsWith(Action end)
        {
            var announced = host.Container.Resolve<IAnnouncerCore>().TryShowAnnouncer(level);
            host.Wait(0.5);
            // The popup is still up after half a second, so it is the given action that ends it
            // and not its own time.
            Assert.False(announced.IsCompleted);
            end();
            host.Wait(0.5);
            Assert.True(announced.IsCompleted);
            Assert.Null(host.Container.Resolve<UIManager>().TryGetPanel<AnnouncerPopupPanel>());
        }

        string? Announce()
        {
            var announced = host.Container.Resolve<IAnnouncerCore>().TryShowAnnouncer(level);
            host.Wait(0.5);
            // A task that is done within half a second has shown nothing. Otherwise the text must
            // be read now, before the popup goes.
            var text = announced.IsCompleted ? null : host.Container.Resolve<UIManager>().TryGetPanel<AnnouncerPopupPanel>()!.m_messageText.CleanText.ToString();
            host.Wait(2);
            // The two seconds above let the popup finish, so reading Result doesn't block the
            // thread that steps the game.
            Assert.Equal(text is not null, announced.Result);
            return text;
        }
    }
}
