/*
 * Shows and hides a pooled panel in many orders and checks that the presenter follows the last
 * request, reuses one instance and tells widgets and listeners in a fixed order. MenuTemplate
 * builds the panel with a fade and one widget, and the presenter comes from the host's container.
 * Since the presenter creates the panel itself, the tests steer and watch it through static
 * members, which the constructor resets before each test.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Tests.Ui;

public sealed class PoolablePanelTests : IDisposable
{
    static readonly List<string> s_events = [];

    sealed class Data : UIPanelData;

    sealed class Menu : UIPanelPoolable
    {
        public static bool Fails { get; set; }
        public static int Made { get; set; }

        public UIPanelData? Shown => BaseData;

        public Menu() => Made++;

        /// <summary>
        /// Fails after the base call, so the panel has already taken its data when the exception
        /// comes.
        /// </summary>
        public override void Initialize(UIPanelData? data)
        {
            base.Initialize(data);
            if (Fails) throw new InvalidOperationException("no menu");
        }
    }

    sealed class Part : UIPanelWidget
    {
        protected override void InternalInitialization() => s_events.Add("set up");
        protected override void InternalShow() => s_events.Add("shown");
        protected override void InternalHide() => s_events.Add("hidden");
    }

    sealed class MenuTemplate : Template<Menu>
    {
        protected override Node Build(Menu menu)
        {
            // The fade is short enough to be over within the 12 frames that the first test waits.
            menu.m_panelAnimation = new UIAnimationAlpha(0.05f);
            var part = new Part();
            menu.m_uiWidgets = [part];
            return new Node("Menu") { menu, new CanvasGroup(), new Node("Part") { part } };
        }
    }

    readonly UiHost m_host = new();
    readonly PoolablePanelsPresenter m_presenter;

    public PoolablePanelTests()
    {
        s_events.Clear();
        (Menu.Fails, Menu.Made) = (false, 0);
        m_presenter = m_host.Container.Resolve<PoolablePanelsPresenter>();
    }

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void The_last_request_counts_and_the_panel_stays_the_same()
    {
        const int Enough = 12;
        // The bits of requests choose between show and hide for the second, third and fourth
        // request, and gaps gives two waits of 0 to 5 frames. With requests 5 and gaps 8 that is
        // show, 1 frame, show, 2 frames, hide, 1 frame, show, 12 frames. Short waits place a
        // request in the middle of the fade before it.
        for (var requests = 0; requests < 8; requests++)
        {
            for (var gaps = 0; gaps < 36; gaps++)
            {
                Request(1, gaps / 6);
                Request(requests & 1, gaps % 6);
                Request(requests & 2, gaps / 6);
                var data = Request(requests & 4, Enough);
                var menu = m_presenter.TryGetPanel<Menu>()!;
                var story = $"{requests:b3}, {gaps / 6} and {gaps % 6} frames between";
                Assert.True(m_presenter.IsPanelShown<Menu>() == (data is not null), story);
                Assert.True((menu.Node.ActiveSelf, menu.IsInitialized) == (data is not null, data is not null), story);
                // Brings the panel back to hidden, so that the next round does not inherit a state
                // from this one.
                m_presenter.HidePanel<Menu>(instant: true);
                m_host.Step(Enough);
                Assert.True(menu.State == PanelState.Hide && !menu.Node.ActiveSelf, story);
            }
        }
        // All 288 rounds were served by the same panel.
        Assert.Equal(1, Menu.Made);
        Assert.Empty(m_host.Errors);

        // Returns the data it showed, or null after a hide, so the caller can tell from the last
        // request whether the panel should be visible.
        UIPanelData? Request(int show, int frames)
        {
            var data = show == 0 ? null : new Data();
            if (data is null) m_presenter.HidePanel<Menu>();
            else m_presenter.ShowPanel<Menu>(data);
            m_host.Step(frames);
            return data;
        }
    }

    [Fact]
    public void Widgets_come_and_go_with_the_panel_and_a_failed_show_can_be_repeated()
    {
        Menu.Fails = true;
        m_presenter.ShowPanel<Menu>();
        m_host.Step(5);
        Assert.False(m_presenter.TryGetPanel<Menu>()!.Node.ActiveSelf);
        Assert.Contains(m_host.Errors, e => e.Contains("no menu"));
        Menu.Fails = false;
        // Drops what the failed attempt may have noted, so the list below holds just the repeated
        // show and the hide.
        s_events.Clear();

        m_presenter.PanelShown += menu => s_events.Add("panel shown");
        m_presenter.PanelHidden += menu => s_events.Add("panel hidden");
        m_presenter.ShowPanel<Menu>();
        m_host.Step(10);
        m_presenter.HidePanel(m_presenter.TryGetPanel<Menu>()!);
        m_host.Step(10);
        // Widgets hear of a change before the listeners of the presenter do, on the way in and on
        // the way out.
        Assert.Equal("set up, shown, panel shown, hidden, panel hidden", string.Join(", ", s_events));
    }
}
