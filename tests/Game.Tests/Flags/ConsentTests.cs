/*
 * Checks what a player is asked before anything is reported about him: which law holds at his
 * place, the consent form, the privacy policy and the system's question about tracking. Most tests
 * start the whole game several times on one TestFolder, so a later start finds the answers saved
 * by an earlier one. The local server plays the remote services, and m_services collects the
 * events that reach analytics.
 */
using System.Net;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Tests.Analytics;
using Zarnock.Game.Tests.App;
using Zarnock.LocalServices;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Flags;

public sealed class ConsentTests : IDisposable
{
    readonly HeardServices m_services = new();
    readonly TestFolder m_folder = new();

    public void Dispose()
    {
        // Device.Current outlives the test, and a country left in it would be seen by the tests
        // that follow.
        Device.Current.Country = "";
        m_folder.Dispose();
    }

    [Theory]
    [InlineData("""{ "country_code": "DE", "region": "Hamburg" }""", DialogType.GDPR, 16)]
    [InlineData("""{ "Country": "GB", "Region": "Kent" }""", DialogType.GDPR, 13)]
    [InlineData("""{ "country": "US", "region": "California" }""", DialogType.CCPA, 13)]
    [InlineData("""{ "country": "US", "region": "Ohio", "inEu": true }""", DialogType.None, 0)]
    [InlineData("""{ "country": "DE" }""", null, 16)]
    [InlineData("<html>", null, 16)]
    public void The_first_service_that_knows_the_place_tells_which_law_holds(string answer, DialogType? law, int minAge)
    {
        using var game = new StartedGame(m_folder);
        var geo = new GeoData();
        game.Server.Answer("place", _ => new(HttpStatusCode.OK) { Content = new StringContent(answer) });
        // The server has no answer set for the first address, so the request has to go on to the
        // second.
        game.Host.Finish(new GeoRequest(3, [$"{LocalServer.Address}missing", $"{LocalServer.Address}place"], geo, new(geo)).Request(TestContext.Current.CancellationToken));

        // The country is read under several spellings of its key. The law follows from country and
        // region, so "inEu" in the answer for Ohio changes nothing. Without a region, or with a
        // page instead of JSON, the data stays uninitialised and the minimum age stays at 16.
        Assert.Equal((law is not null, law ?? DialogType.None, law == DialogType.GDPR, minAge), (geo.IsInited, geo.DialogType, geo.InEu, geo.MinAge));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void In_Europe_nothing_is_told_before_the_player_has_answered_and_his_answer_holds_everywhere(bool agrees)
    {
        Device.Current.Country = "FR";
        using (var game = Start())
        {
            game.Until(() => Scene.FindFirst<ConsentFormPanel>() is not null);
            // The form is left open for a good while, so that events sent late would show up as
            // well.
            game.Until(() => game.Host.Time.Now > 10);
            Assert.Empty(m_services.Events);
            var form = Scene.FindFirst<ConsentFormPanel>()!;
            (agrees ? form.m_agreeButton : form.m_refuseButton).Click();
            game.UntilMenu();
            // The showing of the form came before the answer, yet it is among the events after
            // consent: it was held back and sent then. After a refusal it is dropped with the
            // rest.
            Assert.Equal(agrees ? ["session_start", "GDPR_popup_accept", "GDPR_popup_show"] : [], m_services.Names(AnalyticsType.RudderStack, "session", "GDPR"));
            Assert.Contains("FR", game.Container.Create<UserInfoCreator>().CreateUserCustomFields().Values);
            game.Quit();
        }
        foreach (var (country, isOnline) in (ReadOnlySpan<(string, bool)>)[("FR", true), ("US", true), ("FR", false)])
        {
            // Each round first checks the events of the start before it, then clears them; the
            // first round checks the start with the form, and the last start is checked after the
            // loop.
            Assert.Equal(agrees, m_services.Events.Count > 0);
            m_services.Events.Clear();
            // The form was answered in France. The saved answer has to hold for a start in another
            // country and for one without a connection, with no form clicked.
            Device.Current.Country = country;
            using var game = new StartedGame(m_folder, isOnline, m_services.Bind);
            game.Until(() => game.IsLoaded, frames: 5000);
            game.Quit();
        }
        Assert.Equal(agrees, m_services.Events.Count > 0);
    }

    [Fact]
    public void A_consent_service_that_fails_keeps_nobody_out_and_agrees_for_nobody()
    {
        Device.Current.Country = "FR";
        using var game = new StartedGame(m_folder, bindings: container =>
        {
            m_services.Bind(container);
            // Comes after Bind, so that the failing service takes the place of whichever one was
            // bound before.
            container.Rebind<IConsentService, BrokenConsent>();
        });
        game.UntilMenu();
        Assert.Empty(m_services.Events);
        // The failure ends as a warning and the game goes on to the menu, but with no events: an
        // error doesn't count as consent.
        Assert.Contains("Can't show CMP form, error: Broken.", game.Warnings);
    }

    [Theory]
    [InlineData("on", "Ohio", true, true)]
    [InlineData("off", "California", true, false)]
    [InlineData("california", "Ohio", true, false)]
    [InlineData("california", "California", true, true)]
    [InlineData("off", "Ohio", false, true)]
    public void The_policy_is_put_to_those_whom_the_flags_name_once_for_each_version(string enabled, string region, bool hasFlags, bool isAsked)
    {
        // All three starts share the folder. Version 1 is accepted in the first, so the second
        // doesn't ask, and version 2 asks anew.
        foreach (var (version, isNew) in (ReadOnlySpan<(int, bool)>)[(1, true), (1, false), (2, true)])
        {
            using var game = Start();
            // Set before any frame runs. The cache is off so that each start goes by the flags
            // served to it and not by those of the start before.
            var config = game.Container.Resolve<PrivacyPolicyConfig>();
            (config.ShowWhenNoInternet, config.Policy.PolicyVersion, game.Container.Resolve<GrowthbookConfig>().GrowthbookCacheEnabled) = (true, version, false);
            game.Server.Answer("geo.json", _ => new(HttpStatusCode.OK) { Content = new StringContent($$"""{ "country": "US", "region": "{{region}}" }""") });
            // "california" asks only players of that region. When the flags can't be had, the
            // "off" in them is never read and the policy is asked as the config has it.
            game.Server.Answer("features.json", _ => new(hasFlags ? HttpStatusCode.OK : HttpStatusCode.NotFound)
            {
                Content = new StringContent($$"""{ "features": { "privacy_policy_data": { "defaultValue": { "enabled": "{{enabled}}", "policyVersion": {{version}} } } } }"""),
            });
            game.Until(() => game.IsLoaded || Scene.FindFirst<PrivacyPolicyView>() is not null);
            // Until stops at whichever comes first. A game that isn't loaded at this point is
            // being held up by the policy view.
            Assert.Equal(isAsked && isNew, !game.IsLoaded);
            if (Scene.FindFirst<PrivacyPolicyView>() is { } view)
            {
                view.m_acceptToggle.IsOn = true;
                view.m_confirmButton.Click();
            }
            game.UntilMenu();
            Assert.True(m_services.IsCollecting);
            game.Quit();
        }
    }

    [Fact]
    public void The_links_of_the_explanation_are_found_however_their_tags_are_written()
    {
        var text = PrivacyPolicyExplanationParser.Parse("a\n<link=x>b</link>c😀e<link = \"y z\" >f</link>.")!;
        // The first link is the privacy policy, the second the terms of use. Ranges have an
        // exclusive end and count the emoji as one, though it takes two chars: "f" is at 6, where
        // a string index would give 7.
        Assert.Equal(("a\nbc😀ef.", (2, 3), (6, 7)), (text.Message, text.RangeOf(PrivacyPolicyLink.PrivacyPolicy), text.RangeOf(PrivacyPolicyLink.TermsOfUse)));
        // One link is not enough, as both are needed, so the result is null.
        Assert.Null(PrivacyPolicyExplanationParser.Parse("<link=x>b</link>"));
    }

    [Theory]
    [InlineData(3, TrackingStatus.Authorized, "popup_idfa_allow")]
    [InlineData(1, TrackingStatus.Denied, "popup_idfa_deny")]
    [InlineData(10, TrackingStatus.NotDetermined, null)]
    public void A_system_that_asks_about_tracking_is_asked_until_it_answers_and_only_in_one_run(int requests, TrackingStatus answer, string? report)
    {
        // One object serves both starts, so its count runs on and shows whether the second start
        // asked again.
        var system = new Tracking(requests, answer);
        for (var start = 0; start < 2; start++)
        {
            using var game = new StartedGame(m_folder, bindings: container =>
            {
                m_services.Bind(container);
                container.BindAll(system);
            });
            game.UntilMenu();
            // The count is the same after both starts. A system that never decides is asked ten
            // times in the first run and not at all in the second.
            Assert.Equal((requests, answer), (system.Requests, IdfaController.CurrentIdfaStatus));
            Assert.Equal(answer == TrackingStatus.Authorized, game.Container.Resolve<RuntimeVars>().Get<bool>("att_granted"));
            // The events of both starts are kept, and SingleOrDefault throws on two, so the report
            // may be sent only once in all.
            Assert.Equal(report, m_services.Names(AnalyticsType.Firebase, "popup_idfa").SingleOrDefault());
            Assert.Null(Scene.FindFirst<IdfaBackgroundController>());
            game.Quit();
        }
    }

    StartedGame Start() => new(m_folder, bindings: m_services.Bind);

    sealed class BrokenConsent : IConsentService
    {
        public void Reset() { }
        /// <summary>
        /// Throws from the call itself, before there is a task to await.
        /// </summary>
        public Task<ConsentStatus> ShowFormIfRequired(IReadOnlyList<string> testDevices, CancellationToken token) => throw new IOException("Broken.");
    }

    sealed class Tracking(int requests, TrackingStatus answer) : ITrackingAuthorization
    {
        public int Requests { get; private set; }
        /// <summary>
        /// Undecided until enough requests were made: with 3, the first two requests return
        /// NotDetermined and the third returns the answer. Request therefore counts before it reads
        /// this.
        /// </summary>
        public TrackingStatus Status => Requests >= requests ? answer : TrackingStatus.NotDetermined;

        public Task<TrackingStatus> Request()
        {
            Requests++;
            return Task.FromResult(Status);
        }

        public void OpenSettings() { }
    }
}
