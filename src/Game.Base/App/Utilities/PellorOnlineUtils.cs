using System.Globalization;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.App;

public enum EOnlineStatus
{
    Online = 0,
    Offline = 1,
    Canceled = 2,
}

public static class OnlineReason
{
    public const string Ok = "ok", Timeout = "timeout", Connection = "connection", HttpError = "http_error", Canceled = "canceled", NoProbes = "no_probes";

    /// <summary>Somebody else answered, such as the login page of a hotel.</summary>
    public const string CaptivePortal = "captive_portal";
}

/// <summary>An address that answers whenever the internet can be reached: with this status, or at 0 with any from 200 to 399.</summary>
public readonly record struct OnlineProbe(string Url, long ExpectedStatus = 0)
{
    public string Host => Uri.TryCreate(Url, UriKind.Absolute, out var uri) ? uri.Host : Url;
}

public readonly record struct OnlineCheckResult(
    EOnlineStatus Status, string Reason, string? Detail, string? Host, int ElapsedMs, Reachability Reachability)
{
    public bool IsOnline => Status == EOnlineStatus.Online;

    public string ToLogString() =>
        $"[online] {Status} reason={Reason} host={OrDash(Host)} elapsed={ElapsedMs}ms reachability={Reachability} detail={OrDash(Detail)}";

    static string OrDash(string? text) => string.IsNullOrEmpty(text) ? "-" : text;
}

/// <summary>
/// Finds out whether the internet can really be reached, where the device only knows that it is on a network: several addresses are asked at
/// once, and one answer is enough. An answer counts for a while, and those who ask meanwhile share one check.
/// </summary>
public static class PellorOnlineUtils
{
    static List<OnlineProbe>? s_probes;
    static float s_probeTimeout = 5, s_totalTimeout = 8, s_onlineCache = 10, s_offlineCache = 2;
    static bool s_verboseLogging;
    static double s_lastResultTime;
    static Task<OnlineCheckResult>? s_inFlight;

    public static OnlineCheckResult LastResult { get; private set; }
    public static bool HasResult { get; private set; }

    static List<OnlineProbe> Probes =>
        s_probes ??= [.. GameSettings.Get<NetworkConfig>().OnlineProbeUrls.Select(static url => new OnlineProbe(url, ExpectedStatus: 204))];

    static double Now => GameHost.Current.Time.RealNow;

    /// <summary>Changes what is given, in seconds. It counts from the next check on.</summary>
    public static void Configure(
        IEnumerable<OnlineProbe>? probes = null, float? probeTimeoutSeconds = null, float? totalTimeoutSeconds = null,
        float? onlineCacheSeconds = null, float? offlineCacheSeconds = null, bool? verboseLogging = null)
    {
        if (probes is not null) s_probes = [.. probes];
        s_probeTimeout = Math.Max(1, probeTimeoutSeconds ?? s_probeTimeout);
        s_totalTimeout = Math.Max(1, totalTimeoutSeconds ?? s_totalTimeout);
        s_onlineCache = Math.Max(0, onlineCacheSeconds ?? s_onlineCache);
        s_offlineCache = Math.Max(0, offlineCacheSeconds ?? s_offlineCache);
        s_verboseLogging = verboseLogging ?? s_verboseLogging;
    }

    public static void AddProbe(OnlineProbe probe)
    {
        if (!string.IsNullOrEmpty(probe.Url)) Probes.Add(probe);
    }

    /// <summary>Lets the next question ask anew.</summary>
    public static void InvalidateCache() => s_lastResultTime = double.NegativeInfinity;

    /// <summary>Never throws. Cancelling only ends the wait: the check goes on for others.</summary>
    public static async Task<OnlineCheckResult> CheckAsync(CancellationToken token = default, bool ignoreCache = false)
    {
        if (!ignoreCache && HasResult && Now - s_lastResultTime < (LastResult.IsOnline ? s_onlineCache : s_offlineCache)) return LastResult;
        try
        {
            if (s_inFlight is null or { IsCompleted: true }) s_inFlight = CheckAndKeepAsync();
            return await s_inFlight.WaitAsync(token);
        }
        catch (OperationCanceledException)
        {
            return Canceled;
        }
    }

    public static async Task<bool> IsOnlineAsync(CancellationToken token = default, bool ignoreCache = false) => (await CheckAsync(token, ignoreCache)).IsOnline;

    /// <summary>Tries again and again, each time after twice as long.</summary>
    public static async Task<OnlineCheckResult> WaitForOnlineAsync(
        CancellationToken token, int maxAttempts = 5, float firstDelaySeconds = 2, float maxDelaySeconds = 30)
    {
        for (var attempt = 0; ; attempt++)
        {
            if (token.IsCancellationRequested) return Canceled;
            var result = await CheckAsync(token, ignoreCache: attempt > 0);
            if (result.Status != EOnlineStatus.Offline || attempt + 1 >= maxAttempts) return result;
            try
            {
                await Wait.Seconds(Math.Min(maxDelaySeconds, firstDelaySeconds * Math.Pow(2, attempt)), token);
            }
            catch (OperationCanceledException)
            {
                return Canceled;
            }
        }
    }

    internal static void Reset()
    {
        (s_probes, LastResult, HasResult, s_inFlight) = (null, default, false, null);
        (s_probeTimeout, s_totalTimeout, s_onlineCache, s_offlineCache, s_verboseLogging) = (5, 8, 10, 2, false);
    }

    static OnlineCheckResult Canceled => Failure(OnlineReason.Canceled, "external token") with { Status = EOnlineStatus.Canceled };

    static OnlineCheckResult Failure(string reason, string detail) => new(EOnlineStatus.Offline, reason, detail, null, 0, Device.Current.Reachability);

    static async Task<OnlineCheckResult> CheckAndKeepAsync()
    {
        var result = await RaceAsync();
        (LastResult, HasResult, s_lastResultTime) = (result, true, Now);
        if (s_verboseLogging) Log.Info(result.ToLogString());
        return result;
    }

    static async Task<OnlineCheckResult> RaceAsync()
    {
        if (Probes.Count == 0) return Failure(OnlineReason.NoProbes, "probe list is empty");
        using var isDecided = new CancellationTokenSource();
        var (start, limit, reachability) = (Now, s_totalTimeout, Device.Current.Reachability);
        var probes = Probes.ConvertAll(probe => (probe.Host, Task: ProbeAsync(probe, start, isDecided.Token)));
        await Wait.Until(() => Now - start >= limit || probes.TrueForAll(probe => probe.Task.IsCompleted) || probes.Exists(IsOnline));

        OnlineCheckResult result;
        if (probes.Exists(IsOnline)) result = probes.Find(IsOnline).Task.Result;
        else if (probes.FindLast(probe => !probe.Task.IsCompleted) is { Task: not null } late)
            result = Failure(OnlineReason.Timeout, $"total {Seconds(limit)}") with { Host = late.Host, ElapsedMs = Elapsed(start), Reachability = reachability };
        else result = probes.Select(probe => probe.Task.Result).OrderBy(failure => failure.ElapsedMs).Last();
        isDecided.Cancel();
        return result;

        static bool IsOnline((string, Task<OnlineCheckResult> Task) probe) => probe.Task.IsCompleted && probe.Task.Result.IsOnline;
    }

    static async Task<OnlineCheckResult> ProbeAsync(OnlineProbe probe, double start, CancellationToken token)
    {
        var (timeout, reachability) = (s_probeTimeout, Device.Current.Reachability);
        var (reason, detail) = await AskAsync();
        return new(reason == OnlineReason.Ok ? EOnlineStatus.Online : EOnlineStatus.Offline, reason, detail, probe.Host, Elapsed(start), reachability);

        async Task<(string, string?)> AskAsync()
        {
            try
            {
                using var call = WebCall.Get(probe.Url, timeout);
                await call.SendAsync(token);
                return (call.Result, call.ResponseCode) switch
                {
                    (WebResult.ConnectionError, _) when call.HasTimedOut => (OnlineReason.Timeout, Seconds(timeout)),
                    (WebResult.ConnectionError, _) => (OnlineReason.Connection, call.Error),
                    (WebResult.DataProcessingError, _) => (OnlineReason.Connection, $"data processing: {call.Error}"),
                    (WebResult.ProtocolError, var code) => (OnlineReason.HttpError, $"{code} {call.Error}"),
                    (_, var code) when probe.ExpectedStatus < 1 => code is >= 200 and < 400 ? (OnlineReason.Ok, null) : (OnlineReason.HttpError, $"{code}"),
                    (_, var code) when code != probe.ExpectedStatus => (OnlineReason.CaptivePortal, $"expected {probe.ExpectedStatus}, got {code}"),
                    _ => (OnlineReason.Ok, null),
                };
            }
            catch (OperationCanceledException)
            {
                return (OnlineReason.Canceled, Seconds(timeout));
            }
            catch (Exception e)
            {
                return (OnlineReason.Connection, e.Message);
            }
        }
    }

    static int Elapsed(double start) => (int)Math.Round((Now - start) * 1000);

    static string Seconds(float seconds) => string.Create(CultureInfo.InvariantCulture, $"{seconds:0.#}s");
}
