/*
 * Plays the screens that follow a level in a fully started game, from the defeat panel or the
 * winnings to the return to the menu. Show hands a session to the result controller, Shown waits
 * until a panel is up, and clicks stand in for the player. The return to the menu is counted, so
 * that a test can tell a missing one from a repeated one. The last test needs only the multiplier
 * list.
 */
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Tests.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Tests.Flow;

public sealed class ResultTests : IDisposable
{
    readonly StartedGame m_game = new();
    readonly UIManager m_ui;
    int m_ended;

    public ResultTests()
    {
        // The game has to be loaded before its panels and services are used.
        m_game.Until(() => m_game.IsLoaded);
        m_ui = m_game.Container.Resolve<UIManager>();
        m_game.Container.Resolve<ILevelExit>().OnReturnToMenuEvent += () => m_ended++;
    }

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void After_a_lost_level_its_screens_follow_one_another()
    {
        // The entry put first is switched off for a defeat and the one added last is switched off
        // for a win, so a lost level has to pass over the former and reach the latter.
        m_game.Container.Resolve<GameCoreConfig>().m_resultScreenItems.InsertRange(0,
            [new() { m_resultType = ResultScreenType.Module, m_moduleName = "Shop", m_onDefeat = false }]);
        m_game.Container.Resolve<GameCoreConfig>().m_resultScreenItems.Add(
            new() { m_resultType = ResultScreenType.UiPanel, m_panelReference = PanelAssetReference.Of<ConfirmPopupPanel>(), m_onWin = false });
        Show(new SessionArgs());

        // Nobody answers in time.
        var lose = Shown<LosePanel>();
        // The countdown begins at 5; waiting for the result panel then lets it run out.
        Assert.Equal("5", lose.m_timerWidget.m_text!.Text);
        Press(Shown<ResultPanel>().Node.FindBelow<ResultNextButtonWidget>()!.m_button);
        Shown<ConfirmPopupPanel>().InvokeHidePanel();
        // Closing the last screen does not end the result within the same call.
        Assert.Equal(0, m_ended);
        m_game.Until(() => m_ended > 0);
        // A further step gives a second return the chance to show itself.
        m_game.Host.Step(1);
        Assert.Equal(1, m_ended);
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void A_restart_ends_the_result()
    {
        var restarted = 0;
        m_game.Container.Resolve<ILevelResult>().OnLevelRestartEvent += () => restarted++;
        Show(new SessionArgs());
        var panel = Shown<LosePanel>();
        Press(panel.m_reviveDefaultButton);
        m_game.Until(() => panel.IsDestroyed);
        // The extra time proves that neither the result panel nor the return to the menu follows
        // late.
        m_game.Host.Step(10);
        Assert.Equal((1, 0), (restarted, m_ended));
        Assert.Null(m_ui.TryGetPanel<ResultPanel>());
    }

    [Theory]
    [InlineData(true, 120, 0)]
    [InlineData(false, 40, 3)]
    public void The_coins_of_a_level_are_paid_once(bool isAccepted, int paid, int tryIndex)
    {
        var user = m_game.Container.Resolve<User>();
        var data = m_game.Container.Resolve<ResultScreenData>();
        // Try 2 lies past the end of the two multipliers, so the last one, 3, applies and 40 coins
        // become 120. Accepting pays 120 and sets the try back to 0; declining pays the plain 40
        // and moves the try on to 3.
        data.Data.ProfitMultiplierTryIndex = 2;
        // The list is keyed by level index, one less than the level number.
        m_game.Container.Resolve<LevelMultipliersConfig>().m_levelMultipliersItems = [new() { m_level = user.Data.CurrentLevelNumber - 1, m_multipliers = [2, 3] }];
        var session = new SessionArgs { IsWin = true };
        session.GetOrCreateWidgetArgs<MoneyProfitData>().SoftMoneyProfit = 40;
        m_game.Container.Signals.Fire(session);
        Show(session);

        var money = Shown<ResultPanel>().Node.FindBelow<MoneyProfitWidget>()!;
        Assert.Equal(("x3", "120"), (money.m_multiplierYesTitleText.Text, money.m_multiplierProfitText.Text));
        Assert.False(money.m_NoThanksButton.Node.ActiveSelf);
        // The button for declining appears only after a while.
        m_game.Until(() => money.m_NoThanksButton.Node.ActiveSelf);
        var coins = user.CoinsCount;
        var (chosen, other) = isAccepted ? (money.m_multiplierYesButton, money.m_NoThanksButton) : (money.m_NoThanksButton, money.m_multiplierYesButton);
        Press(chosen);
        // The second click comes after the choice is made and must pay nothing more.
        Press(other);
        Assert.Equal((coins + paid, tryIndex), (user.CoinsCount, data.Data.ProfitMultiplierTryIndex));
        m_game.Until(() => m_ended > 0);
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void Earned_stars_light_up_one_after_another()
    {
        var session = new SessionArgs { IsWin = true };
        var data = session.GetOrCreateWidgetArgs<StarsWidgetData>();
        (data.AllStarsCount, data.ActiveStarsCount, data.IsAnimate) = (3, 2, true);
        Show(session);
        var stars = Shown<ResultPanel>().Node.FindAllBelow<UIStarElement>().Select(star => star.m_starAnimator).ToArray();
        // The animators are expected from left to right, which the checks by index below rely on.
        Assert.Equal([-1, 0, 1], stars.Select(star => (int)star.Node.Parent!.Rect!.AnchoredPosition.X / 100));
        m_game.Until(() => stars[0].CurrentState == "lit");
        // The second star must still be dark when the first is lit. The third was not earned and
        // stays dark to the end.
        Assert.Equal("off", stars[1].CurrentState);
        m_game.Host.Step(0.3);
        m_game.Host.Step(1);
        m_game.Host.Step(1);
        Assert.Equal(["lit", "lit", "off"], stars.Select(star => star.CurrentState));
    }

    [Theory]
    [InlineData(4, 0, 2)]
    [InlineData(4, 7, 5)]
    [InlineData(5, 0, 1)]
    [InlineData(9, 1, 5)]
    [InlineData(11, 0, 2)]
    [InlineData(12, 0, 1)]
    public void Multipliers_follow_the_list_and_then_come_again_and_again(int levelIndex, int tryIndex, int multiplier)
    {
        // Level 4 with try 7 gives 5, the last of its two multipliers. Level 5 is not listed and
        // gives 1, meaning no multiplier. Past the last entry, at 9, the list is used again at
        // intervals: 11 gives 2 and 12 gives 1.
        var config = new LevelMultipliersConfig
        {
            m_showMultiplierEachLevel = 3,
            m_levelMultipliersItems = [new() { m_level = 4, m_multipliers = [2, 5] }, new() { m_level = 9, m_multipliers = [2, 5] }],
        };
        Assert.Equal(multiplier, config.GetLevelMultiplier(levelIndex, tryIndex));
    }

    void Show(SessionArgs session) => m_game.Container.Resolve<IResultScreenController>().Show(m_game.Container, session);

    /// <summary>
    /// Waits for the panel first, so the result is not null even if the panel opens some steps
    /// later.
    /// </summary>
    T Shown<T>() where T : AbstractUiPanel
    {
        m_game.Until(() => m_ui.IsShow<T>());
        return m_ui.TryGetPanel<T>()!;
    }

    static void Press(Button button) => button.Click();
}
