using System.Numerics;
using Halvane;
using R3;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Presenters;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Tests.Ui;

public sealed class RewardPresenterTests : IDisposable
{
    sealed class Gift : BaseRewardItemWidget;

    sealed class Cover : BaseApplyRewardPanel
    {
        public static bool Fails { get; set; }

        public override Task PlayFlyAnimation(int initialCount, RewardData reward, Vector3 startPosition, ICounter counter) =>
            Fails ? throw new InvalidOperationException("no way") : base.PlayFlyAnimation(initialCount, reward, startPosition, counter);
    }

    sealed class CoverTemplate : Template<Cover>
    {
        protected override Node Build(Cover cover)
        {
            cover.m_counterWidget = new();
            var root = new Node("Cover", rect: UiRect.Fill()) { cover };
            cover.m_flyItemsTransformPool = new(root, static () => new("Coin", rect: UiRect.Box(10, 10)));
            var (counter, text, icon) = (new Node("Counter", rect: UiRect.Box(300, 100)), new Glyphora(), new Image());
            var way = new TweenAnchorMoveParameters { TargetPosition = new(0, 100) }.Lasting(0.2f);
            (cover.m_counterWidget.m_movementRoot, cover.m_counterWidget.m_flyItemTargetSource) = (counter.Rect!, counter);
            (cover.m_counterWidget.m_counter, cover.m_counterWidget.m_iconSource) = (text, icon);
            (cover.m_counterWidget.m_showParameters, cover.m_counterWidget.m_hideParameters) = (way, way);
            counter.Add(cover.m_counterWidget);
            counter.Add(new Node("Text", rect: UiRect.Fill()) { text });
            counter.Add(new Node("Icon", rect: UiRect.Fill()) { icon });
            root.Add(counter);
            return root;
        }
    }

    sealed class Counter : ICounter
    {
        public List<float> Shown { get; } = [];
        public bool IsFrozen { get; private set; }

        public string CounterId => "coins";
        public Node CounterTransform { get; } = new("Coins");
        public int CounterPriority => 0;
        public float GetCounterValue() => 0;
        public void FreezeView(bool isFrozen) => IsFrozen = isFrozen;
        public void SetCounterValue(float value) { }
        public void SetViewValue(float value) => Shown.Add(value);
    }

    sealed class Giving(UIManager ui, ICounter? counter) : BaseApplyRewardPresenter<Cover>(ui)
    {
        public int Held { get; private set; } = 5;

        protected override ICounter? GetCounter(string rewardId) => counter;
        protected override int GetActualCounter(string rewardId) => Held;
        protected override void ApplyAndSaveReward(string rewardId, int rewardsCount) => Held += rewardsCount;
    }

    readonly UiHost m_host = new();

    public void Dispose()
    {
        Cover.Fails = false;
        m_host.Dispose();
    }

    /// <summary>The player has the rewards at once; the counters show them as they land, and the panel goes when all have.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Rewards_are_the_players_before_they_fly(bool hasCounter, bool fails)
    {
        Cover.Fails = fails;
        var counter = new Counter();
        var gifts = new[] { Put(1), Put(2) };
        var collected = 0;
        foreach (var gift in gifts) gift.EventCollectStart.Subscribe(_ => collected++);
        using var giving = new Giving(m_host.Ui, hasCounter ? counter : null);
        for (var round = 1; round <= 2; round++)
        {
            var given = giving.Present(new(gifts), default);
            Assert.Equal(5 + 3 * round, giving.Held);
            m_host.Step(5);
            Assert.Equal((2 * round, hasCounter && !fails, fails), (collected, counter.IsFrozen, given.IsCompleted));
            var shown = "";
            for (var i = 0; i < 300; i++)
            {
                if (m_host.Ui.TryGetPanel<Cover>() is { } panel) shown = panel.m_counterWidget.m_counter.RawText.ToString();
                m_host.Step();
            }
            Assert.True(given.IsCompletedSuccessfully);
            Assert.False(counter.IsFrozen);
            Assert.Null(m_host.Ui.TryGetPanel<Cover>());
            if (!hasCounter) Assert.Equal(giving.Held.ToString(), shown);
            else if (!fails) Assert.Equal(giving.Held, counter.Shown.Max());
        }
        Assert.Equal(fails ? 2 : 0, m_host.Errors.Count);
    }

    [Fact]
    public void A_panel_that_goes_early_keeps_nobody_waiting()
    {
        var counter = new Counter();
        using var giving = new Giving(m_host.Ui, counter);
        var given = giving.Present(new([Put(3)]), default);
        m_host.Step(10);
        m_host.Ui.HidePanel<Cover>();
        m_host.Step(10);
        Assert.Equal((true, false), (given.IsCompletedSuccessfully, counter.IsFrozen));
        Assert.Empty(m_host.Errors);
    }

    static Gift Put(int value)
    {
        var gift = new Gift { m_canvasGroup = new() };
        var node = new Node("Gift", rect: UiRect.Box(50, 50)) { gift, gift.m_canvasGroup };
        gift.m_scaleRoot = node;
        Scene.Active.Add(node);
        gift.Initialize(new() { RewardType = RewardType.SkipIt, Value = value });
        gift.ShowWidget(instant: true);
        return gift;
    }
}
