using System.Collections;
using MemoryPack;
using Newtonsoft.Json.Serialization;
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Game.Save;

namespace Zarnock.Game.App;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ClockStorage
{
    [MemoryPackOrder(0)] public DateTime LastSeen { get; set; }
    [MemoryPackOrder(1)] public DateTime LastSeenByGame { get; set; }
}

[StoredAs("Zarnock.Clock")]
public sealed class ClockStorageModel : BinaryDataModel<ClockStorage>, IAutoBindDataModel, IAutoLoadDataModel;

/// <summary>
/// Notices when the device's clock goes back: it had been ahead, by a mistake or on purpose. Then nothing that the records keep lies in the
/// future any more, so that nobody waits for years; and what was left of a booster or of a wait is left now, neither more nor less.
/// The game's own clock goes on as it was, and back only at the next start: what goes by it is set right then.
/// </summary>
sealed class ClockWatch(ClockStorageModel storage, List<DataModel> models, GameTime time, TimeController gameClock) : AbstractWaiter, IEverySecondTickable
{
    static readonly TimeSpan s_interval = TimeSpan.FromMinutes(1);

    bool m_isReady;

    /// <summary>Before any feature looks at what was loaded.</summary>
    public override int Order => -99;

    public override Task<bool> Execute(CancellationToken token)
    {
        m_isReady = true;
        Look();
        return Task.FromResult(true);
    }

    public void EverySecondTick()
    {
        if (m_isReady && (time.UtcNow - storage.Data.LastSeen).Duration() >= s_interval) Look();
    }

    void Look()
    {
        var device = new Reading(time.UtcNow, storage.Data.LastSeen);
        var game = new Reading(TimeExtensions.GetDateTimeFromTimestamp(gameClock.GetCurrentTimestamp()), storage.Data.LastSeenByGame);
        if (device.IsWrong || game.IsWrong)
        {
            var correction = new Correction(device, game, time.LocalNow);
            foreach (var model in models.Where(model => model.Loaded.Value && correction.Apply(model.Persistence)))
            {
                Log.Info($"The clock was ahead: {model.GetType().Name} is set right.");
                model.Save();
            }
        }
        (storage.Data.LastSeen, storage.Data.LastSeenByGame) = (device.Now, game.Now);
        storage.Save();
    }

    /// <summary>What a clock says, and what it said when it was last looked at.</summary>
    readonly record struct Reading(DateTime Now, DateTime Seen)
    {
        /// <summary>It went back. The first look finds what was kept before anybody watched.</summary>
        public bool IsWrong => Seen == default || Seen - Now >= s_interval;
        public TimeSpan Ahead => Seen == default ? TimeSpan.Zero : Seen - Now;
    }

    sealed record Correction(Reading Device, Reading Game, DateTime LocalNow)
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
                else if (value is not (DateTime or int or long)) isChanged |= Apply(value);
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
                _ => TimeExtensions.GetTimestampFromDate(Correct(DateTime.SpecifyKind(TimeExtensions.GetDateTimeFromTimestamp((int)moment), kind), mark)),
            };
            if (corrected.Equals(moment)) return false;
            set(corrected);
            return true;
        }

        DateTime Correct(DateTime date, StoredMomentAttribute mark)
        {
            var clock = mark.IsByGameClock ? Game : Device;
            var now = date.Kind == DateTimeKind.Local ? LocalNow : clock.Now;
            if (!clock.IsWrong || date <= now) return date;
            // What had ended by then stays ended.
            return mark is DueAtAttribute ? date > now + clock.Ahead ? date - clock.Ahead : now : DateTime.SpecifyKind(now, date.Kind);
        }
    }
}
