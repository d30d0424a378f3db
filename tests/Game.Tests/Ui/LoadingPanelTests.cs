/*
 * Checks when the loading panel becomes visible and when those who wait for it are let go. Showing
 * the panel starts a delay that ends between 20 and 35 steps; from then on it is seen, and
 * UILoadingAwaiter holds its callbacks back for a while. The order of events is gathered in
 * m_events, where "covered" marks the moment of becoming visible.
 */
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Tests.Ui;

public sealed class LoadingPanelTests : IDisposable
{
    readonly UiHost m_host = new();
    readonly UILoadingAwaiter m_awaiter;
    readonly List<string> m_events = [];

    public LoadingPanelTests()
    {
        m_awaiter = m_host.Container.Resolve<UILoadingAwaiter>();
        m_awaiter.LoadingVisualShow += () => m_events.Add("covered");
    }

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void What_is_over_soon_shows_nothing()
    {
        m_host.Ui.ShowPanel<LoadingPanel>();
        m_host.Step(20);
        m_awaiter.Wait(() => m_events.Add("free"));
        m_host.Ui.HidePanel<LoadingPanel>();
        m_host.Step(60);
        Assert.Equal(["free"], m_events);
    }

    [Fact]
    public void It_does_not_come_up_for_what_has_just_ended()
    {
        // The range runs across the step at which the panel comes up, so hiding is tried just
        // before, at and just after it.
        for (var frames = 20; frames < 45; frames++)
        {
            m_host.Ui.ShowPanel<LoadingPanel>();
            m_host.Step(frames);
            var panel = m_host.Ui.TryGetPanel<LoadingPanel>()!;
            var wasSeen = panel.ShowLoading;
            m_host.Ui.HidePanel<LoadingPanel>();
            m_host.Step(20);
            Assert.True(panel.IsDestroyed);
            // The frames stand on both sides so that a failure tells at which count it happened.
            Assert.Equal((frames, wasSeen), (frames, panel.ShowLoading));
        }
    }

    [Fact]
    public void Once_there_is_something_to_see_it_stays_for_a_while()
    {
        m_host.Ui.ShowPanel<LoadingPanel>();
        m_host.Step(35);
        // Nobody hides the panel here: the callbacks are held until it has been seen long enough,
        // then called in the order in which they came.
        m_awaiter.Wait(() => m_events.Add("one"));
        m_awaiter.Wait(() => m_events.Add("two"));
        m_host.Step(20);
        Assert.Equal(["covered"], m_events);
        m_host.Step(15);
        Assert.Equal(["covered", "one", "two"], m_events);
    }

    [Fact]
    public void Nobody_waits_for_a_panel_that_is_gone()
    {
        m_host.Ui.ShowPanel<LoadingPanel>();
        m_host.Step(35);
        m_awaiter.Wait(() => m_events.Add("free"));
        m_host.Ui.HidePanel<LoadingPanel>();
        // Five steps are far fewer than the twenty for which the callbacks were held above, so it
        // is the hiding that frees them.
        m_host.Step(5);
        Assert.Contains("free", m_events);
    }
}
