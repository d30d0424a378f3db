/*
 * Shows the win panel in a started game and checks that the player can get from it to the next
 * level, even when a part of the panel throws or a video fails. ShowPanel builds a small solved
 * level and opens the panel on it; the tests wait for a button to come within reach, click it and
 * wait for IsInNextLevel. The nested classes stand in for services and panel parts that throw, for
 * videos with a scripted end and for a fixed reward. Replacements in the container are made before
 * ShowPanel, so that the panel is opened with them in place.
 */
using System.Diagnostics.CodeAnalysis;
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Tests.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Testing;
using Zarnock.Tools.Content;

namespace Zarnock.Game.Tests.Screens;

public sealed class WinPanelTests
{
    /// <summary>
    /// Each word but "nothing" names the part that throws and also begins its message, so "exit"
    /// must leave exactly "InvalidOperationException: exit fails" in the errors.
    /// </summary>
    [Theory]
    [InlineData("nothing"), InlineData("progress"), InlineData("element"), InlineData("exit")]
    public void Whatever_fails_the_player_goes_on(string failing)
    {
        using var game = new StartedGame();
        var panel = ShowPanel(game);
        // The failing part goes in after the panel has opened but before its button is within
        // reach, while the panel is still presenting the result.
        if (failing == "progress") panel.m_resultPopupProgressWidget.m_popupProgressItemWidgets = [panel.Node.AddComponent<FailingItem>()];
        if (failing == "element") game.Container.Resolve<IWinPanelElementsContainer>().RegisterElement(new FailingElement());
        if (failing == "exit") game.Container.Resolve<ILevelExit>().OnReturnToMenuEvent += static () => throw new InvalidOperationException("exit fails");

        var next = panel.m_aDefaultNextButton.m_targetButton;
        Assert.False(next.IsWithinReach());
        game.Until(() => next.IsWithinReach());
        next.Click();
        // The second click stands for an impatient player. It must add no error and not keep the
        // next level from opening.
        next.Click();
        game.Until(IsInNextLevel);
        Assert.Equal(failing == "nothing" ? [] : [$"InvalidOperationException: {failing} fails"], game.Errors);
    }

    /// <summary>
    /// The level earns 1. After "success" the reported quantity is 3 and no interstitial is asked
    /// for on the way out; for the other endings it stays 1 and NextLevel is asked for.
    /// </summary>
    [Theory]
    [InlineData("success closed", 3, "")]
    [InlineData("closed", 1, "NextLevel")]
    [InlineData("cancelled", 1, "NextLevel")]
    [InlineData("error closed", 1, "NextLevel")]
    public void A_video_multiplies_the_reward_and_spares_the_player_the_next_one(string end, int reward, string interruptions)
    {
        var (ads, pickaxes) = (new Ads(end), new Pickaxes());
        using var game = new StartedGame();
        var events = new SentEvents(game.Container);
        game.Container.Rebind<IRewardedAdsModule, Ads>().From(ads);
        game.Container.Rebind<IInterstitialAdsModule, Ads>().From(ads);
        game.Container.Rebind<IAdsModule, AdsModule>();
        game.Container.Rebind<IWinGain, Pickaxes>().From(pickaxes);
        var panel = ShowPanel(game);
        var (extra, next) = (panel.m_resultMultiplierWidget.Buttons[0].m_targetButton, panel.m_rewardButton.m_targetButton);
        game.Until(() => extra.IsWithinReach());
        // Drops what was asked for before the click, so that only requests caused by leaving the
        // panel are compared.
        ads.Interruptions.Clear();
        extra.Click();
        // After a success this one does nothing any more.
        next.Click();
        game.Until(IsInNextLevel);
        // StartLevel is left out because the test is about the interruption on leaving the win
        // panel, not about the one at the start of a level.
        Assert.Equal(interruptions, string.Join(' ', ads.Interruptions.Except([EInterstitialShowPlacement.StartLevel])));
        Assert.Equal([reward], events.Get("game_get_item", "qty"));
    }

    [Fact]
    public void A_result_that_cannot_be_prepared_still_has_a_way_on()
    {
        using var game = new StartedGame();
        // Without a level variant the panel can't prepare its result. That must cost one logged
        // error and still leave the default button usable.
        var panel = ShowPanel(game, hasText: false);
        var next = panel.m_aDefaultNextButton.m_targetButton;
        game.Until(() => next.IsWithinReach());
        next.Click();
        game.Until(IsInNextLevel);
        Assert.Single(game.Errors);
    }

    [Fact]
    public void A_shared_saying_is_copied_as_a_picture()
    {
        using var game = new StartedGame();
        var panel = ShowPanel(game);
        game.Until(() => panel.m_aDefaultNextButton.m_targetButton.IsWithinReach());
        var share = panel.Node.FindBelow<ShareButton>()!.m_button!;
        Assert.True(share.IsWithinReach());
        share.Click();
        var clipboard = game.Host.Platform.Clipboard;
        game.Until(() => clipboard.Has("image/png"));
        // These four bytes open the PNG signature, so the clipboard holds an encoded picture and
        // not just an entry of that type.
        Assert.Equal([0x89, (byte)'P', (byte)'N', (byte)'G'], clipboard.Get("image/png")![..4]);
        Assert.Contains("play Zarnock", clipboard.Text);
        Assert.Empty(game.Errors);
    }

    /// <summary>The moment for which one plays: that lines are about as long as each other must cost nothing.</summary>
    [Fact]
    public void Even_lines_set_no_saying_smaller_and_on_no_more_of_them()
    {
        using var game = new StartedGame();
        ShowPanel(game);
        game.Until(static () => Scene.FindFirst<QuoteItemWidget>() is not null);
        var item = Scene.FindFirst<QuoteItemWidget>()!;
        var (label, even, lost) = (item.m_quoteText, 0, new List<string>());
        var campaign = new Campaign(SourceFile.Beside("../../../content/quotes/campaign.en.txt"));
        // Takes the levels at index 0, 5, 10 and so on, and the first saying of each, to keep the
        // run short.
        foreach (var saying in campaign.Levels.Where(static (_, i) => i % 5 == 0).Select(static level => level.Stages.First().Saying))
        {
            item.Initialize(saying.Text, saying.Author, "");
            game.Host.Step();
            var (padding, size, lines) = (label.Padding, label.CurrentFontSize, label.CountUnits(TextUnit.Line));
            if (padding.X > 0) even++;
            // The padding is what evens the lines. Taking it away and reading size and line count
            // again gives the values the saying would have had without it.
            label.Padding = default;
            var mostLines = label.CountUnits(TextUnit.Line);
            // A saying is lost if evening made its font more than 0.1 smaller or gave it more
            // lines; font differences up to 0.1 are tolerated.
            if (size < label.CurrentFontSize - 0.1f || lines > mostLines) lost.Add($"{size} for {label.CurrentFontSize}, {lines} lines for {mostLines}: {saying.Text}");
        }
        Assert.Empty(lost);
        // Guards against an empty success: if no label were padded, nothing could be lost and the
        // check above would pass without testing anything.
        Assert.True(even > 50, $"{even}");
    }

    static EndlessWinPanel ShowPanel(StartedGame game, bool hasText = true)
    {
        // The menu must be fully shown before it is hidden, and it is hidden instantly so that no
        // closing animation runs beside the win panel.
        var menus = game.Container.Resolve<PoolablePanelsPresenter>();
        game.Until(() => game.IsLoaded && menus.TryGetPanel<EndlessMenuPanel>() is { State: PanelState.Show });
        var level = new EndlessLevelData { LevelVariant = new() { Id = "1", LevelTextOriginal = "a saying", LevelTextEncrypted = "# ######", Author = "The Baker" } };
        level.ParseLevel();
        // The variant is taken away after parsing, so it is the panel and not ParseLevel that
        // meets the null.
        if (!hasText) level.LevelVariant = null!;
        menus.HidePanel<EndlessMenuPanel>(instant: true);
        game.Container.Resolve<UIManager>().ShowPanel<EndlessWinPanel>(new BaseWinPanelPanelData(new(level)));
        game.Until(() => Scene.FindFirst<EndlessWinPanel>() is not null);
        return Scene.FindFirst<EndlessWinPanel>()!;
    }

    static bool IsInNextLevel() => Scene.FindFirst<EndlessWinPanel>() is null && Scene.FindFirst<EndlessGamePanel>() is not null;

    sealed class FailingItem : ResultPopupProgressItemWidget
    {
        public override bool CanShow() => throw new InvalidOperationException("progress fails");
        public override int GetAddedCount() => 0;
        protected override void InternalPrepare() { }
    }

    /// <summary>
    /// CanShow answers true so that the panel goes on to ShowElement, which throws at the call
    /// itself instead of returning a failed task.
    /// </summary>
    sealed class FailingElement : IWinPanelElement
    {
        public int Order => 0;
        public bool CanShow() => true;
        public Task ShowElement() => throw new InvalidOperationException("element fails");
    }

    /// <summary>Every video ends as told.</summary>
    sealed class Ads(string end) : IRewardedAdsModule, IInterstitialAdsModule
    {
        public List<EInterstitialShowPlacement> Interruptions { get; } = [];

        public void ShowInterstitial(EInterstitialShowPlacement showPlacement, ELevelMode levelMode, Action? onClosed)
        {
            // Notes the placement and closes at once, so the flow that waits for the interstitial
            // goes on without a picture.
            Interruptions.Add(showPlacement);
            onClosed?.Invoke();
        }

        public void TryShowRewardedVideo(string placement, string cooldownId, Action? onFinishedSuccess, Action? onClosed, Action? onCanceled,
            Action<string>? onError, ERewardedShowPlacement rewardedShowPlacement)
        {
            // The words are played in order, and an unknown one counts as an error: "error closed"
            // calls onError with "no video" and then onClosed.
            foreach (var call in end.Split(' '))
            {
                if (call == "success") onFinishedSuccess?.Invoke();
                else if (call == "closed") onClosed?.Invoke();
                else if (call == "cancelled") onCanceled?.Invoke();
                else onError?.Invoke("no video");
            }
        }
    }

    /// <summary>Each level earns one.</summary>
    sealed class Pickaxes : IWinGain
    {
        public string Icon => "pickaxe";

        /// <summary>
        /// A base of 1 makes the multiplier readable straight from the reported quantity.
        /// </summary>
        public RewardData GetReward() => new() { RewardType = RewardType.WordsExcavationCurrency, Value = 1 };

        public void GiveBack(RewardData reward) { }
    }
}
