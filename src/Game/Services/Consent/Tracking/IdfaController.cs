/*
 * Leads the player through the system's tracking question and publishes the outcome as a runtime
 * variable. ShowIdfaRequestOnAppStart is the way in: it skips a question already settled, shows
 * the explanation if configured, and then has ShowIdfaRequest repeat the request until there is an
 * answer or the attempts run out. The saved IsRequestShowed keeps later starts from asking again.
 * The static members look the system up in the project's container and need no controller.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

public enum TrackingStatus
{
    /// <summary>
    /// Also means no answer yet, which makes ShowIdfaRequest try again.
    /// </summary>
    NotDetermined = 0,
    /// <summary>
    /// Ends the attempts like an answer, but sends no event, since the player didn't choose it.
    /// </summary>
    Restricted = 1,
    Denied = 2,
    Authorized = 3,
}

/// <summary>The system's own question whether a game may follow its player into other programs. No desktop has one.</summary>
public interface ITrackingAuthorization
{
    TrackingStatus Status { get; }

    /// <summary>Stays undetermined when the system is not ready to ask.</summary>
    Task<TrackingStatus> Request();

    void OpenSettings();
}

/// <summary>Has the system ask for the consent to tracking, where it can.</summary>
public sealed class IdfaController(UIManager uiManager, IAnalytics analytics, Container container, IdfaConfig config, IdfaModel model, RuntimeVars runtimeVars,
    ITrackingAuthorization authorization)
{
    /// <summary>
    /// True for Authorized alone; the other statuses give false, undetermined included.
    /// </summary>
    public const string AttGrantedRuntimeVarKey = "att_granted";
    const int Attempts = 10;

    /// <summary>
    /// Undetermined is also what a system without the question reports.
    /// </summary>
    public static TrackingStatus CurrentIdfaStatus => SystemAuthorization?.Status ?? TrackingStatus.NotDetermined;

    internal static CategoryLogger Logger => MetaLogger.Get("IDFA");

    /// <summary>
    /// Null where nothing is bound, which callers must check.
    /// </summary>
    static ITrackingAuthorization? SystemAuthorization => ProjectContext.Instance.Container.TryResolve<ITrackingAuthorization>();

    public bool IsRequestShowed
    {
        get => model.Data.IsRequestShowed;
        set
        {
            // Saved with each change, so callers need no Save of their own.
            model.Data.IsRequestShowed = value;
            model.Save();
        }
    }

    public static void OpenSettings()
    {
        if (SystemAuthorization is { } system) system.OpenSettings();
        else Logger.Log("IDFA settings available only on iOS platform");
    }

    public async Task ShowIdfaRequestOnAppStart(CancellationToken token)
    {
        Logger.LogDebug($"IDFA current status:{authorization.Status}");
        // Either sign is enough to skip. The runtime variable is still set, from the status the
        // system reports now, so that it has a value at this start too.
        if (IsRequestShowed || authorization.Status != TrackingStatus.NotDetermined)
        {
            Logger.LogDebug("Skipping IDFA request: already showed");
            SetAttResultRuntimeVar(authorization.Status);
            return;
        }
        if (config.ShowPreRequest) await ShowIdfaPreRequestPopup(token);
        await ShowIdfaRequest(token);
        // Reached even when every attempt ended undetermined. A cancelled request throws before
        // this line, so the next start asks again.
        IsRequestShowed = true;
    }

    public async Task ShowIdfaPreRequestPopup(CancellationToken token)
    {
        await uiManager.AskAtStart<IdfaPreRequestPopup>(new UIPanelData(), token);
        analytics.CustomEvent("idfa_pre_prompt_click_continue");
    }

    /// <summary>Just after the start the system may let a request pass unanswered: it is then asked again, each time a little later.</summary>
    public async Task ShowIdfaRequest(CancellationToken token)
    {
        using var background = container.Instantiate(new IdfaBackgroundTemplate());
        var status = TrackingStatus.NotDetermined;
        for (var attempt = 1; attempt <= Attempts && status == TrackingStatus.NotDetermined; attempt++)
        {
            Logger.LogTrace($"Requesting IDFA popup; Attempt {attempt}/{Attempts}");
            status = await AwaitResultAsync(token);
            // Waits 0.1 s after the first attempt, 0.2 s after the second and 1 s after the tenth,
            // 5.5 s in all if no answer comes.
            if (status == TrackingStatus.NotDetermined) await Wait.Seconds(attempt * 0.1, token);
        }
        SetAttResultRuntimeVar(status);
    }

    async Task<TrackingStatus> AwaitResultAsync(CancellationToken token)
    {
        // The token ends only the waiting; the system's request doesn't receive it.
        var status = await authorization.Request().WaitAsync(token);
        if (status is TrackingStatus.Authorized or TrackingStatus.Denied)
            analytics.CustomEvent(status == TrackingStatus.Authorized ? "popup_idfa_allow" : "popup_idfa_deny", new() { ["popup_type"] = "native" });
        Logger.Log($"IDFA AuthorizationStatus: {status}");
        return status;
    }

    void SetAttResultRuntimeVar(TrackingStatus status)
    {
        runtimeVars.SetOrUpdate(AttGrantedRuntimeVarKey, status == TrackingStatus.Authorized);
        Logger.LogDebug($"Set '{AttGrantedRuntimeVarKey}' runtime var to '{status == TrackingStatus.Authorized}'");
    }
}
