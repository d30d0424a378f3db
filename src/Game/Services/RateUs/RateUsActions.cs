/*
 * Picks and carries out what follows a rating. Execute asks ActionFor for the action and then
 * shows the feedback form, the store's review or the thanks. A message from the form goes to
 * Deliver, which chooses mail or the support desk; if that fails, the form opens again with the
 * text in it. The task of Execute covers the whole chain of panels, so whoever awaits it continues
 * after the last one has closed.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

/// <summary>Does what a rating leads to: asks for words, thanks, or hands over to the store.</summary>
public sealed class RateUsActions(RateUsRemoteConfig config, RateUsDataModel model, RateUsAnalyticsProvider analytics, RateUsShowProcessor storeReview,
    UIManager uiManager, ZendeskUtils desk, SupportConfig support, GeoData geoData, Container container)
{
    const string Ticket = "rate_us_feedback";

    /// <summary>
    /// The last action whose minimum is not above the rating wins, so the list must be sorted by
    /// rising minimum: with 1, 4 and 5 a rating of 4 takes the second. No list or no match means
    /// thanks. The debug defaults of 4 and 5 give a report for 3, thanks for 4 and the store for 5.
    /// </summary>
    public RateUsActionType ActionFor(int rating) => model.Data.RateUsDebugData is { UseDebugValues: true } debug
        ? rating >= debug.RatingForOpenNativeAction ? RateUsActionType.NativePopup : rating < debug.RatingForThanksAction ? RateUsActionType.Report : RateUsActionType.ThanksPopup
        : config.RemoteData.Actions?.LastOrDefault(action => action.RatingValueMin <= rating)?.ActionType ?? RateUsActionType.ThanksPopup;

    /// <summary>Ends when the player is past it.</summary>
    public async Task Execute(int rating)
    {
        switch (ActionFor(rating))
        {
            case RateUsActionType.Report:
                await AskForWords();
                break;
            case RateUsActionType.NativePopup:
                storeReview.TryShowRateUs();
                analytics.Send("rate_us_store_native_window");
                break;
            default:
                // The panel is started first and awaited after the event, so the event is sent on
                // showing instead of closing.
                var thanks = Show<FeedbackAppliedPanel>();
                analytics.Send("rate_us_thanks");
                await thanks;
                break;
        }
    }

    /// <param name="draft">What was written and could not be sent.</param>
    async Task AskForWords(string draft = "")
    {
        // Stays null when the player closes the form, and then nothing is sent and the chain ends.
        string? message = null;
        var form = Show<FastFeedbackPanel>(new FastFeedbackPanelData { Draft = draft, EventFeedbackApplied = text => message = text });
        analytics.Send("rate_us_feedback_shown");
        await form;
        if (message is not null) await OnFeedbackFormApplied(message);
    }

    /// <summary>The player is thanked only for what has arrived.</summary>
    async Task OnFeedbackFormApplied(string message)
    {
        analytics.Send("rate_us_feedback_sent", ("answer", message));
        if (!await Deliver(message))
        {
            uiManager.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = Terms.Translate("support.not_sent") });
            // Repeats until the message is delivered or the player closes the form.
            await AskForWords(message);
            return;
        }
        var thanks = Show<FeedbackAppliedPanel>();
        analytics.Send("rate_us_feedback_delivered");
        await thanks;
    }

    /// <summary>Ends when the panel is gone.</summary>
    async Task Show<T>(UIPanelData? data = null) where T : AbstractUiPanel
    {
        // A null panel was not shown, so the wait below ends at once.
        var panel = await uiManager.ShowPanelType<T>(data);
        await Wait.Until(() => panel is null or { IsDestroyed: true });
    }

    async Task<bool> Deliver(string message)
    {
        // Both conditions are needed: without a mailbox even this country goes to the desk. Mail
        // counts as delivered as soon as it is handed over, since there is no result to read.
        if (geoData.Country == SupportConfig.CountryWithoutDesk && support.Mailbox != "")
        {
            CustomDebugLogUtils.SendEmail(support.Mailbox, Ticket, message);
            return true;
        }
        // A failed request counts as not delivered, just like a false from SendTicket. Other
        // exceptions leave through Execute.
        try
        {
            return await desk.SendTicket(Ticket, message, Ticket, container.Create<UserInfoCreator>().CreateUserCustomFields());
        }
        catch (HttpRequestException)
        {
            return false;
        }
    }
}
