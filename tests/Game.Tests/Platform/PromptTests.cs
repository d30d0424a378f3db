/*
 * Plays through the prompts that interrupt the game: the rating question, the survey and the popup
 * for an outdated version. Each test gets a fresh StartedGame, changes the remote configuration
 * and saved records in its container, then clicks the real panels and looks at what was stored,
 * sent or opened. StartRating brings the game to the point where the rating question may come,
 * Wait returns a panel once it is shown, and Outdate marks the running version as old.
 * Configuration has to be in place before the step that reads it.
 */
using Zarnock.Engine.Input;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Tests.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.LocalServices;

namespace Zarnock.Game.Tests.Platform;

public sealed class PromptTests : IDisposable
{
    readonly StartedGame m_game = new(features: ["rate_us_level", "rate_us_remote_data"]);

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_poor_rating_asks_for_words_which_become_a_ticket_and_the_question_is_over()
    {
        var module = StartRating();
        module.ShowRateUs();
        // A click on the second star is low enough to lead to the feedback form.
        Wait<RateUsRatingPanel>().m_stars[1].Button.Click();
        var form = Wait<FastFeedbackPanel>();
        m_game.Host.Platform.Clipboard.Text = "Too many owls";
        form.m_field.Paste();

        // What can't be sent is not lost.
        m_game.Server.IsOnline = false;
        form.m_sendButton.Click();
        // A failed send opens a new form, so the wait is for another instance. The text is not
        // pasted again, and finding it in the ticket shows that it was carried over.
        m_game.Until(() => Scene.FindFirst<FastFeedbackPanel>() is { } other && other != form);
        m_game.Server.IsOnline = true;
        (form = Wait<FastFeedbackPanel>()).m_sendButton.Click();
        Wait<FeedbackAppliedPanel>();
        Assert.Contains("Too many owls", File.ReadAllText(Path.Combine(LocalSupportDesk.FolderOf(1), "ticket.json")));
        // With the limit raised to 9, the number of showings can't be what holds the question
        // back.
        Get<RateUsRemoteConfig>().RemoteData.ShowCountMax = 9;
        Assert.False(module.IsRateUsAvailableToShow);
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void Who_declines_is_left_alone_for_a_while_and_then_for_good()
    {
        var (module, record) = (StartRating(), Get<RateUsDataModel>().Data);
        Get<RateUsRemoteConfig>().RemoteData.ShowCountMax = 2;
        // With a limit of 2, the first refusal leaves one showing and the second leaves none. The
        // cooldown of 12 blocks the question after both, so it is set to 0 to see what the limit
        // alone allows.
        foreach (var isAskedAgain in (bool[])[true, false])
        {
            // Declared inside the loop, so each round waits for its own callback and not for that
            // of the round before.
            var isGone = false;
            module.ShowRateUs(() => isGone = true);
            Wait<RateUsRatingPanel>().m_declineButton.Click();
            m_game.Until(() => isGone);
            Assert.Equal((12, false), (record.CurrentCooldown, module.IsRateUsAvailableToShow));
            record.CurrentCooldown = 0;
            Assert.Equal(isAskedAgain, module.IsRateUsAvailableToShow);
        }
    }

    [Fact]
    public void A_question_that_is_closed_while_it_comes_lets_the_result_go_on()
    {
        var isGone = false;
        StartRating().ShowRateUs(() => isGone = true);
        // The panel is hidden with no frame in between, while it is still on its way. The callback
        // must come all the same, or whoever waits for it would never go on; the showing still
        // counts.
        Get<UIManager>().HidePanel<RateUsRatingPanel>();
        m_game.Until(() => isGone);
        Assert.Equal(1, Get<RateUsDataModel>().Data.ShowedTimes);
    }

    [Fact]
    public void The_store_is_asked_for_a_review_once()
    {
        StartRating();
        Get<User>().Data.CurrentLevelIndex.Value = 60;
        // A rating of 5 meets both minimums, 1 and 5, so it matters which of the two entries
        // Execute picks.
        Get<RateUsRemoteConfig>().RemoteData.Actions = [new() { RatingValueMin = 1 }, new() { ActionType = RateUsActionType.NativePopup, RatingValueMin = 5 }];
        Get<RateUsActions>().Execute(5);
        m_game.Until(() => !RateUsModule.IsRateUsAvailable);
        m_game.Until(() => Scene.FindFirst<RateUsModule>() is null);
        m_game.UntilMenu();
        Assert.False(Get<ModulesController>().IsCanShow(nameof(RateUsModule)));
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void A_survey_comes_in_its_time_as_often_as_it_may_and_thanks_only_for_a_page_that_opened()
    {
        m_game.UntilMenu();
        var (provider, now) = (Get<SurveyProvider>(), m_game.Host.Time.LocalNow);
        var survey = Survey("owls", now, now.AddDays(1));
        // "past" ends at the moment "owls" begins and stands first in the list, so taking the
        // first entry without looking at its times would fail.
        Get<SurveyRemoteConfig>().RemoteData = [Survey("past", now.AddDays(-1), now), Survey("coming", now.AddDays(1), now.AddDays(2)), survey];
        foreach (var link in (string[])["file:///bin/true", "https://example.org/owls"])
        {
            // The provider hands out the configured object itself, as Assert.Same checks, so
            // changing its link here changes what the panel opens.
            survey.SurveyLink = link;
            Assert.Same(survey, provider.GetAvailableSurvey());
            Get<UIManager>().ShowPanel<SurveyPanel>(new SurveyPanelData(survey));
            Wait<SurveyPanel>().m_surveyButton.Click();
            m_game.Until(() => Scene.FindFirst<SurveyPanel>() is null);
            Assert.Null(provider.GetAvailableSurvey());
            // 600 seconds are the 10 minutes of CooldownMinutes. The survey is refused just before
            // this step and offered again in the second round.
            m_game.Host.Step(600);
        }
        // The cooldown is over once more, so it is ReshowCount, 2, that now holds the survey back.
        Assert.Null(provider.GetAvailableSurvey());
        // Two clicks leave one reward worth the HintsCount of 2: the file link used up a showing
        // but earned nothing.
        Assert.Equal(2, Assert.Single(Get<RewardModuleStorageModel>().Data.RewardDataList).Value);

        static SurveyParameters Survey(string id, DateTime start, DateTime end) => new()
        {
            SurveyId = id, StartTime = TimeExtensions.GetDateTimeString(start), EndTime = TimeExtensions.GetDateTimeString(end), CooldownMinutes = 10, ReshowCount = 2,
            HintsCount = 2,
        };
    }

    [Fact]
    public void A_version_that_must_go_ends_at_its_popup()
    {
        // This comes before the game is run any further, because the version is checked while it
        // loads.
        Outdate(UpdateType.Hard);
        var popup = Wait<AppStoreUpdatePopupPanel>();
        for (var second = 0; second < 30; second++) m_game.Host.Step(1);
        // After 30 seconds the game has still not loaded, and the only way on is the update
        // button, as the one for "not now" is hidden.
        Assert.Equal((false, true, false), (m_game.IsLoaded, popup.m_updateButton.IsWithinReach(), popup.m_notNowButton.Node.ActiveSelf));
        popup.m_updateButton.Click();
        Assert.Equal(["https://example.org/new"], ((ScriptedOpener)m_game.Host.Platform.Opener).Opened);
    }

    [Fact]
    public void A_version_that_may_stay_is_told_of_once_a_day_and_Enter_goes_on_with_the_game()
    {
        Outdate(UpdateType.Soft);
        Wait<AppStoreUpdatePopupPanel>();
        // Enter has to count as "not now": the game reaches the menu and no page is opened.
        InputState.Current.Send(InputEvent.KeyDown(Key.Return));
        InputState.Current.Send(InputEvent.KeyUp(Key.Return));
        m_game.UntilMenu();
        Assert.Empty(((ScriptedOpener)m_game.Host.Platform.Opener).Opened);
        Assert.False(Get<AppStoreUpdateController>().CanShowSoftUpdateByTime());
        // The stamp is in seconds, so this moves the last showing back by exactly the 24 hours of
        // SoftUpdateTimeDelayHours.
        Get<AppStoreUpdateModel>().Data.SoftUpdateShowedTimestamp -= 24 * 3600;
        Assert.True(Get<AppStoreUpdateController>().CanShowSoftUpdateByTime());
    }

    void Outdate(UpdateType type)
    {
        Get<AppStoreUpdateConfig>().StoreUrl = "https://example.org/new";
        Get<AppStoreUpdateConfig>().AppStoreUpdateRemoteData = new()
        {
            Enabled = true, SoftUpdateTimeDelayHours = 24, AppStoreUpdateInfoConfig = [new() { AppUpdateType = type, VersionsToUpdate = ["0.0.0", Device.Current.AppVersion] }],
        };
    }

    IRateUsModule StartRating()
    {
        m_game.UntilMenu();
        var (module, level) = (Get<IRateUsModule>(), Get<EndlessStorageModel>().Data.CurrentLevelIndex);
        // Level index 59 is one short of what the question needs and 60 is enough, which pins the
        // limit from both sides.
        level.Value = 59;
        Assert.False(module.IsRateUsAvailableToShow);
        level.Value = 60;
        Assert.True(module.IsRateUsAvailableToShow);
        return module;
    }

    T Get<T>() => m_game.Container.Resolve<T>();

    T Wait<T>() where T : AbstractUiPanel
    {
        m_game.Until(Get<UIManager>().IsShow<T>);
        return Scene.FindFirst<T>()!;
    }
}
