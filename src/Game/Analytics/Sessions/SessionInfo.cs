using System.Globalization;
using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Analytics;

/// <summary>A stretch of play without a long break.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class SessionInfo
{
    [MemoryPackOrder(0)] public long StartTimestamp { get; set; }

    /// <summary>When it was last seen going on.</summary>
    [MemoryPackOrder(1)] public long EndTimestamp { get; set; }

    /// <summary>Only time in front of the player counts.</summary>
    [MemoryPackOrder(2)] public double CachedDurationSeconds { get; set; }

    /// <summary>A level was begun in it.</summary>
    [MemoryPackOrder(3)] public bool IsActive { get; set; }

    public void StartNewAt(DateTimeOffset now) => (StartTimestamp, CachedDurationSeconds, IsActive) = (now.ToUnixTimeSeconds(), 0, false);

    public override string ToString() =>
        $"Start Time: {Format(StartTimestamp)}\nEnd Time: {Format(EndTimestamp)}\nDuration: {Math.Round(CachedDurationSeconds)} sec\nIs Active: {IsActive}";

    internal static string Format(long time) => DateTimeOffset.FromUnixTimeSeconds(time).ToString("dd.MM.yyyy HH:mm:ss 'UTC'", CultureInfo.InvariantCulture);
}

/// <summary>Apart from the other facts of the reports: it is written every few seconds, which only a small binary file does for nothing.</summary>
[StoredAs("Zarnock.Analytics.SessionInfoModel")]
public sealed class SessionInfoModel : BinaryDataModel<SessionInfo>, IAutoBindDataModel, IAutoLoadDataModel;
