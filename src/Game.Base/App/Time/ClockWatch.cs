using System.Collections;
using MemoryPack;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.Save;

namespace Zarnock.Game.App;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ClockStorage
{
    [MemoryPackOrder(0)] public DateTime LastSeen { get; set; }
    [MemoryPackOrder(1)] public DateTime LastSeenByGame { get; set; }

    // How far the clock went back, and to what: for a day it may as well be wrong now as it may have been before.
    [MemoryPackOrder(2)] public TimeSpan SetBack { get; set; }
    [MemoryPackOrder(3)] public TimeSpan SetBackByGame { get; set; }
    [MemoryPackOrder(4)] public DateTime SetBackTo { get; set; }

    // The longest time of late that went by at once: the player was away, or the clock was set ahead.
    [MemoryPackOrder(5)] public DateTime LeaptFrom { get; set; }
    [MemoryPackOrder(6)] public DateTime LeaptTo { get; set; }

    /// <summary>Nothing that hangs on the date should begin or end for good.</summary>
    [MemoryPackIgnore, JsonIgnore] public bool IsInDoubt => SetBack > TimeSpan.Zero;

    /// <summary>The clock is back in the time over which it had leapt: it had been ahead.</summary>
    public bool IsLeaptOver(DateTime now) => LeaptFrom <= now && now < LeaptTo;
}

[StoredAs("Zarnock.Clock")]
public sealed class ClockStorageModel : BinaryDataModel<ClockStorage>, IAutoBindDataModel, IAutoLoadDataModel;

/// <summary>
/// Notices when the device's clock goes back: it had been ahead, by a mistake or on purpose. Then nothing that the records keep lies in the
/// future any more, so that nobody waits for years; and what was left of a booster or of a wait is left now, neither more nor less.
/// Or it is wrong now, as after a flat battery: once it is right again, all that is as it was.
/// The game's own clock goes on as it was, and back only at the next start: what goes by it is set right then.
/// </summary>
sealed class ClockWatch(ClockStorageModel storage, List<DataModel> models, GameTime time, TimeController gameClock) : AbstractWaiter, ITickable
{
    static readonly TimeSpan s_interval = TimeSpan.FromMinutes(1);
    /// <summary>Another date, if it was set by hand.</summary>
    static readonly TimeSpan s_far = TimeSpan.FromHours(20);

    bool m_isReady;

    /// <summary>Before any feature looks at what was loaded.</summary>
    public override int Order => -99;

    public override Task<bool> Execute(CancellationToken token)
    {
        m_isReady = true;
        Look();
        return Task.FromResult(true);
    }

    /// <summary>In the very frame, before anything is over by the new date.</summary>
    public void Tick()
    {
        if (m_isReady && (time.UtcNow - storage.Data.LastSeen).Duration() >= s_interval) Look();
    }

    void Look()
    {
        var stored = storage.Data;
        var device = new Reading(time.UtcNow, stored.LastSeen, stored.SetBack);
        var game = new Reading(TimeExtensions.GetDateTimeFromTimestamp(gameClock.GetCurrentTimestamp()), stored.LastSeenByGame, stored.SetBackByGame);
        if (device.IsWrong || game.IsWrong || device.IsRightAgain || game.IsRightAgain)
        {
            var correction = new Correction(device, game, time.LocalNow, stored);
            foreach (var model in models.Where(model => model.Loaded.Value && correction.Apply(model.Persistence)))
            {
                Log.Info($"The clock was wrong: {model.GetType().Name} is set right.");
                model.Save();
            }
        }
        Remember(device, game);
        storage.Save();
    }

    void Remember(Reading device, Reading game)
    {
        var stored = storage.Data;
        var (leap, longest) = (device.Now - device.Seen, stored.LeaptTo - stored.LeaptFrom);
        if (device.Seen != default && !device.IsRightAgain && leap >= s_far && (leap > longest || device.Seen - stored.LeaptTo > longest))
            (stored.LeaptFrom, stored.LeaptTo) = (device.Seen, device.Now);
        if (IsDoubtful(device)) stored.SetBackTo = device.Now.AddSeconds(-1);
        (stored.SetBack, stored.SetBackByGame) = (GetSetBack(device), GetSetBack(game));
        (stored.LastSeen, stored.LastSeenByGame) = (device.Now, game.Now);

        bool IsDoubtful(Reading clock) => clock.Ahead >= s_far && !stored.IsLeaptOver(clock.Now);
        TimeSpan GetSetBack(Reading clock) => IsDoubtful(clock) ? clock.SetBack + clock.Ahead
            : clock.IsRightAgain || clock.Now - stored.SetBackTo >= TimeSpan.FromDays(1) ? TimeSpan.Zero : clock.SetBack;
    }

    /// <summary>What a clock says, and what it said when it was last looked at.</summary>
    readonly record struct Reading(DateTime Now, DateTime Seen, TimeSpan SetBack)
    {
        /// <summary>It went back. The first look finds what was kept before anybody watched.</summary>
        public bool IsWrong => Seen == default || Seen - Now >= s_interval;
        public TimeSpan Ahead => Seen == default ? TimeSpan.Zero : Seen - Now;
        /// <summary>It made up at once for all that it had gone back.</summary>
        public bool IsRightAgain => SetBack > TimeSpan.Zero && Now - Seen >= SetBack;
    }

    sealed record Correction(Reading Device, Reading Game, DateTime LocalNow, ClockStorage Stored)
    {
        /// <summary>Corrects a record with all that it holds. True if anything was wrong.</summary>
        public bool Apply(object? record)
        {
            if (record is IDictionary map) return ApplyToAll(map.Values);
            if (record is IEnumerable list and not string) return ApplyToAll(list);
            if (record is null || SaveJson.Settings.ContractResolver!.ResolveContract(record.GetType()) is not JsonObjectContract { Converter: null } contract) return false;
            var isChanged = false;
            foreach (var member in contract.Properties.Where(member => member is { Ignored: false, Readable: true }))
            {
                var value = member.ValueProvider!.GetValue(record);
                var mark = member.AttributeProvider!.GetAttributes(typeof(StoredMomentAttribute), inherit: true).OfType<StoredMomentAttribute>().FirstOrDefault();
                if (mark is not null && value is IDictionary moments)
                {
                    foreach (var key in moments.Keys.Cast<object>().ToList())
                        isChanged |= TryCorrect(moments[key]!, mark, corrected => moments[key] = corrected);
                }
                else if (value is not (DateTime or StoredTimestamp or long)) isChanged |= Apply(value);
                else if (mark is not null) isChanged |= TryCorrect(value, mark, corrected => member.ValueProvider.SetValue(record, corrected));
            }
            return isChanged;
        }

        bool ApplyToAll(IEnumerable records)
        {
            var isChanged = false;
            foreach (var record in records) isChanged |= Apply(record);
            return isChanged;
        }

        bool TryCorrect(object moment, StoredMomentAttribute mark, Action<object> set)
        {
            var kind = mark is HappenedAtAttribute { IsLocal: true } ? DateTimeKind.Local : DateTimeKind.Utc;
            object corrected = moment switch
            {
                DateTime date => Correct(date, mark),
                long ticks => Correct(new(ticks, kind), mark).Ticks,
                _ => (StoredTimestamp)TimeExtensions.GetTimestampFromDate(
                    Correct(DateTime.SpecifyKind(TimeExtensions.GetDateTimeFromTimestamp((StoredTimestamp)moment), kind), mark)),
            };
            if (corrected.Equals(moment)) return false;
            set(corrected);
            return true;
        }

        DateTime Correct(DateTime date, StoredMomentAttribute mark)
        {
            var clock = mark.IsByGameClock ? Game : Device;
            var now = date.Kind == DateTimeKind.Local ? LocalNow : clock.Now;
            if (clock.IsRightAgain) return date >= now - (clock.Now - Stored.SetBackTo) && (mark is DueAtAttribute || date + clock.SetBack <= now) ? date + clock.SetBack : date;
            if (!clock.IsWrong || date <= now) return date;
            if (mark is DueAtAttribute && Stored.IsLeaptOver(clock.Now) && date <= Stored.LeaptTo) return date;
            // What had ended by then stays ended.
            return mark is DueAtAttribute ? date > now + clock.Ahead ? date - clock.Ahead : now : DateTime.SpecifyKind(now, date.Kind);
        }
    }
}
