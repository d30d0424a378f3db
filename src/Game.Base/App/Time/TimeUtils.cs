/*
 * Asks web servers for the time and reads it from the Date header of their answers. The asking
 * methods take the addresses one after another and end in AskAsync, which waits for one answer
 * until a deadline and gives null on failure. That null leads on to the next address or becomes
 * Failure, which holds the device's time. Callers must therefore look at IsSuccess or the status
 * before they rely on the timestamp.
 */
using System.Globalization;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.App;

/// <summary>The time as servers tell it: every answer to a web request carries a date.</summary>
public static class TimeUtils
{
    /// <summary>Seconds of game time that one server has for its answer.</summary>
    const float TimeLimit = 3;

    static GameTime Time => GameHost.Current.Time;
    static string[] Addresses => GameSettings.Get<NetworkConfig>().ServerTimeUrls;
    /// <summary>
    /// Built anew at each read, so it holds the device's time of that moment.
    /// </summary>
    static RequestDataTime Failure => new(false, Time.UtcNow);

    public static Task<RequestDataTime> GetServerTime() => GetServerTime(Addresses);

    /// <summary>The first answer; the device's time when there is none.</summary>
    public static async Task<RequestDataTime> GetServerTime(IEnumerable<string> addresses)
    {
        // Each address gets its own three seconds, and the next is asked only after a failure: two
        // silent servers take about six seconds.
        foreach (var address in addresses)
            if (await GetServerTime(address) is { IsSuccess: true } answer) return answer;
        return Failure;
    }

    public static async Task<RequestDataTime> GetServerTime(string address) =>
        IsReachable() ? await AskAsync(address, Time.Now + TimeLimit, default) ?? Failure : Failure;

    public static Task GetServerTime(Action<RequestDataTime>? callback) => GetServerTime(Addresses, callback);

    public static async Task GetServerTime(IEnumerable<string> addresses, Action<RequestDataTime>? callback)
    {
        var answer = await GetServerTime(addresses);
        callback?.Invoke(answer);
    }

    /// <summary>Asks the servers in turn, within so many seconds of game time altogether.</summary>
    public static async Task<RequestDataTime> GetServerTimeAsync(float timeLimit = 2, CancellationToken token = default)
    {
        // One deadline for all addresses: with the default of 2 seconds, a first server that stays
        // silent uses it up and the second isn't asked.
        var deadline = Time.Now + timeLimit;
        if (!IsReachable()) return Failure;
        foreach (var address in Addresses)
        {
            if (token.IsCancellationRequested || Time.Now >= deadline) break;
            if (await AskAsync(address, deadline, token) is { } answer) return answer;
        }
        return Failure;
    }

    /// <summary>Only a server's time is valid.</summary>
    public static async Task<VerifiedTime> GetVerifiedTime()
    {
        var answer = await GetServerTime();
        return new(answer.IsSuccess ? TimeStatus.Valid : TimeStatus.PossibleValid, answer.ResultTimestamp);
    }

    public static async Task GetVerifiedTime(Action<VerifiedTime>? callback)
    {
        var time = await GetVerifiedTime();
        callback?.Invoke(time);
    }

    /// <summary>A time from now, by the device's clock.</summary>
    public static long GetNowTimestampFromDateWithOffset(TimeSpan offset) => TimeExtensions.GetTimestampFromDateWithOffset(Time.UtcNow, offset);
    /// <summary>
    /// 5 gives a timestamp 300 seconds ahead of now, −5 one 300 seconds back.
    /// </summary>
    public static long GetNowTimestampFromDateWithOffsetMinute(int minutes) => GetNowTimestampFromDateWithOffset(TimeSpan.FromMinutes(minutes));

    /// <summary>Null when no usable answer came in time.</summary>
    static async Task<RequestDataTime?> AskAsync(string address, double deadline, CancellationToken token)
    {
        using var call = WebCall.Get(address);
        using var giveUp = new CancellationTokenSource();
        var sending = call.SendAsync(giveUp.Token);
        // Waits on three conditions instead of awaiting the request, so that a silent server can't
        // hold the caller beyond the deadline.
        await Wait.Until(() => sending.IsCompleted || token.IsCancellationRequested || Time.Now >= deadline);
        if (!sending.IsCompleted)
        {
            giveUp.Cancel();
            sending.Forget();
            // A caller who cancels gets null too, but that is no error and isn't logged.
            if (!token.IsCancellationRequested) Log.Error($"Слишком долгое ожидание серверного времени от {address}, таймаут");
            return null;
        }
        if (call.Result != WebResult.Success)
        {
            Log.Error($"Запрос серверного времени на {address} был неудачный, ошибка: {call.Error}");
            return null;
        }
        // A date without a zone is read as UTC, one with an offset is converted to it: "Thu, 01
        // Jan 1970 00:01:00 GMT" gives timestamp 60. A missing header fails to parse and ends in
        // null.
        if (DateTimeOffset.TryParse(call.GetResponseHeader("Date"), CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var date))
            return new RequestDataTime(true, date.UtcDateTime) { Url = address };
        Log.Error($"Не удалось спарсить время сервера c {address}");
        return null;
    }

    static bool IsReachable()
    {
        if (Device.Current.Reachability != Reachability.None) return true;
        Log.Error("Нет интернета");
        return false;
    }
}
