using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Tests.Ui;

public sealed class UIManagerTests : IDisposable
{
    sealed class Data(string text) : UIPanelData
    {
        public string Text => text;
    }

    /// <summary>Comes and goes within three frames, and fails where it is told to.</summary>
    class SlowPanel : UiPanelAnimated<Data>
    {
        public SlowPanel() => m_panelAnimation = new Slow();

        public static string FailsIn { get; set; } = "";
        public static List<SlowPanel> All { get; } = [];

        public string Text => Data?.Text ?? "";

        public override void Initialize(UIPanelData? data)
        {
            All.Add(this);
            base.Initialize(data);
            Fail();
        }

        public override void ShowPanel(bool showInstant)
        {
            base.ShowPanel(showInstant);
            Fail();
        }

        public override void UpdatePanel(UIPanelData? data)
        {
            base.UpdatePanel(data);
            Fail();
        }

        public override void Tick() => Fail();

        public override void HidePanel(bool hideInstant)
        {
            Fail();
            base.HidePanel(hideInstant);
        }

        public override void DeInitialize()
        {
            Fail();
            base.DeInitialize();
        }

        protected override void OnDestroyed() => All.Remove(this);

        static void Fail([System.Runtime.CompilerServices.CallerMemberName] string where = "")
        {
            if (FailsIn == where) throw new InvalidOperationException($"{where} fails.");
        }
    }

    /// <summary>Another name for the same template.</summary>
    [SharesTemplate(typeof(SlowPanel))]
    sealed class TwinPanel : SlowPanel;

    sealed class SlowPanelTemplate : Template<SlowPanel>
    {
        protected override Node Build(SlowPanel panel) => new("Slow") { panel };
    }

    sealed class PlainPanel : UIPanel;

    sealed class PlainPanelTemplate : Template<PlainPanel>
    {
        protected override Node Build(PlainPanel panel) => new("Plain") { panel };
    }

    sealed class LostPanel : UIPanel;

    sealed class Slow : UIAnimation
    {
        public override void Show(Node node, bool showInstant, Action? onCompleted) => Tween.After(showInstant ? 0 : 0.05f, onCompleted!).SetTarget(node);
        public override void Hide(Node node, bool hideInstant, Action? onCompleted) => Tween.After(hideInstant ? 0 : 0.05f, onCompleted!).SetTarget(node);
    }

    readonly UiHost m_host = new();

    UIManager Ui => m_host.Ui;

    public void Dispose()
    {
        SlowPanel.FailsIn = "";
        m_host.Dispose();
    }

    [Fact]
    public void The_last_request_counts_whatever_the_panel_is_doing()
    {
        const int Gaps = 9, Enough = 16;
        for (var requests = 0; requests < 8; requests++)
        {
            for (var gaps = 0; gaps < Gaps * Gaps; gaps++)
            {
                // Shown first, or the first request would be nothing new.
                Ui.ShowPanel<SlowPanel>(new Data("first"));
                m_host.Step(gaps / Gaps);
                Request(requests & 1);
                m_host.Step(gaps % Gaps);
                Request(requests & 2);
                m_host.Step(gaps / Gaps);
                Request(requests & 4);
                m_host.Step(Enough);

                var story = $"{requests:b3}, {gaps / Gaps} and {gaps % Gaps} frames between";
                var isShown = (requests & 4) != 0;
                Assert.True(Ui.IsShow<SlowPanel>() == isShown, story);
                Assert.True(SlowPanel.All.Count == (isShown ? 1 : 0), $"{story}: {SlowPanel.All.Count} panels");
                Assert.True(Ui.TryGetPanel<SlowPanel>() == SlowPanel.All.FirstOrDefault(), story);
                Ui.HidePanel<SlowPanel>();
                m_host.Step(Enough);
                Assert.True(SlowPanel.All.Count == 0, $"{story}: never goes");
            }
        }
        Assert.Empty(m_host.Errors);
        Assert.Empty(Ui.m_layersRoot.Children);

        void Request(int show)
        {
            if (show != 0) Ui.ShowPanel<SlowPanel>(new Data("again"));
            else Ui.HidePanel<SlowPanel>();
        }
    }

    [Theory]
    [InlineData("Initialize")]
    [InlineData("ShowPanel")]
    [InlineData("UpdatePanel")]
    [InlineData("Tick")]
    [InlineData("HidePanel")]
    [InlineData("DeInitialize")]
    public void A_panel_that_fails_goes_and_can_be_shown_again(string failsIn)
    {
        var hidden = 0;
        Ui.EventPanelHide += _ => hidden++;
        SlowPanel.FailsIn = failsIn;
        Ui.ShowPanel<SlowPanel>();
        Ui.ShowPanel<PlainPanel>();
        m_host.Step(12);
        Ui.ShowPanel<SlowPanel>();
        m_host.Step(12);
        Assert.True(Ui.IsShow<PlainPanel>());
        Assert.Equal(failsIn is not ("Initialize" or "ShowPanel"), Ui.IsShow<SlowPanel>());
        Ui.HidePanel<SlowPanel>();
        m_host.Step(12);
        Assert.Empty(SlowPanel.All);
        Assert.Equal(failsIn is "Initialize" or "ShowPanel" ? 0 : 1, hidden);
        Assert.Contains(m_host.Errors, e => e.Contains($"{failsIn} fails."));

        SlowPanel.FailsIn = "";
        Ui.ShowPanel<SlowPanel>();
        m_host.Step(12);
        Assert.True(Ui.IsShow<SlowPanel>());
    }

    [Fact]
    public void Callers_learn_when_a_panel_exists_and_when_it_has_arrived()
    {
        var events = new List<string>();
        Ui.EventPanelShow += p => events.Add($"shown {Ui.IsShow(p.PanelId)}");
        Ui.EventPanelHide += p => events.Add($"hidden {Ui.TryGetPanel(p.PanelId) is not null}");
        m_host.Container.Signals.Subscribe<StartHidePanelSignal>(() => events.Add("gone"));

        var command = (ShowPanelCommand)Ui.ShowPanel<SlowPanel>(new Data("one"), showAction: () => events.Add("action"));
        command.PanelLoadedEvent += () => events.Add("exists");
        command.Completed += (_, isShown) => events.Add($"completed {isShown} {Ui.IsShow<SlowPanel>()}");
        Assert.Same(command, Ui.ShowPanel<TwinPanel>(new Data("dropped"), showAction: () => events.Add("never")));
        m_host.Step(2);
        var panel = (SlowPanel)command.Panel!;
        Assert.Equal(("one", PanelState.Showing, false), (panel.Text, panel.State, Ui.IsShow<SlowPanel>()));
        m_host.Step(8);
        Assert.IsType<UpdatePanelCommand>(Ui.ShowPanel<TwinPanel>(new Data("two"), showAction: () => events.Add("never")));
        m_host.Step(2);
        Assert.Equal("two", panel.Text);

        Ui.HidePanel<TwinPanel>(() => events.Add("hide action"));
        Ui.HidePanel<SlowPanel>(() => events.Add("never"));
        m_host.Step(10);
        Assert.Equal("exists, action, shown True, completed True True, hide action, hidden False, gone", string.Join(", ", events));
        Assert.Throws<KeyNotFoundException>(() => Ui.ShowPanel<LostPanel>());
    }

    [Fact]
    public void Awaiting_a_panel_gives_it_initialised_and_cancelling_takes_it_back()
    {
        m_host.Game.Run(async () =>
        {
            var first = Ui.ShowPanelType<SlowPanel>(new Data("one"));
            var second = Ui.ShowPanelType<SlowPanel>(new Data("two"));
            var panel = await first;
            Assert.Equal(("one", PanelState.Showing), (panel?.Text, panel?.State));
            Assert.Same(panel, await second);
            Assert.Null(await Ui.ShowPanelType<TwinPanel>());
            await Wait.Seconds(0.5);
            Ui.HidePanel<SlowPanel>();
            await Wait.Seconds(0.5);

            using var cancellation = new CancellationTokenSource();
            panel = await Ui.ShowPanelType<SlowPanel>(token: cancellation.Token);
            cancellation.Cancel();
            await Wait.Seconds(0.5);
            Assert.True(panel!.IsDestroyed);

            SlowPanel.FailsIn = "Initialize";
            Assert.Null(await Ui.ShowPanelType<SlowPanel>());
        });
    }

    [Fact]
    public void Changing_keeps_the_old_panel_until_the_new_one_is_there()
    {
        Ui.ShowPanel<SlowPanel>();
        m_host.Step(10);
        SlowPanel? replaced = null;
        Ui.EventPanelChange += p => replaced = (SlowPanel)p;
        Ui.ChangePanel<SlowPanel, PlainPanel>();
        m_host.Step(15);
        Assert.True(Ui.IsShow<PlainPanel>());
        Assert.True(replaced!.IsDestroyed);
        Assert.Null(Ui.TryGetPanel<SlowPanel>());

        SlowPanel.FailsIn = "Initialize";
        Ui.ChangePanel<PlainPanel, SlowPanel>();
        m_host.Step(15);
        Assert.True(Ui.IsShow<PlainPanel>());
        Assert.Empty(SlowPanel.All);

        // One that is shown already does not stay behind the new one.
        SlowPanel.FailsIn = "";
        Ui.ShowPanel<SlowPanel>();
        m_host.Step(10);
        Ui.ChangePanel<PlainPanel, SlowPanel>(new Data("new"));
        m_host.Step(15);
        Assert.Equal("new", Assert.Single(SlowPanel.All).Text);
        Assert.Equal((true, false), (Ui.IsShow<SlowPanel>(), Ui.IsShow<PlainPanel>()));
    }
}
