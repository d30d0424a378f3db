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
}

[StoredAs("Zarnock.Clock")]
public sealed class ClockStorageModel : BinaryDataModel<ClockStorage>, IAutoBindDataModel, IAutoLoadDataModel;

/// <summary>
/// Notices when the device's clock goes back: it had been ahead, by a mistake or on purpose. Then nothing that the records keep lies in the
/// future any more, so that nobody waits for years; and what was left of a booster or of a wait is left now, neither more nor less.
/// </summary>
sealed class ClockWatch(ClockStorageModel storage, List<DataModel> models, GameTime time) : AbstractWaiter, IEverySecondTickable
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
        var (now, seen) = (time.UtcNow, storage.Data.LastSeen);
        // The first look finds what was kept before anybody watched.
        if (seen - now >= s_interval || seen == default)
        {
            var correction = new Correction(now, time.LocalNow, seen == default ? TimeSpan.Zero : seen - now);
            foreach (var model in models.Where(model => model.Loaded.Value && correction.Apply(model.Persistence)))
            {
                Log.Info($"The clock was ahead: {model.GetType().Name} is set right.");
                model.Save();
            }
        }
        storage.Data.LastSeen = now;
        storage.Save();
    }

    sealed record Correction(DateTime Now, DateTime LocalNow, TimeSpan Ahead)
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
                var isDue = member.AttributeProvider!.GetAttributes(typeof(DueAtAttribute), inherit: true).Count > 0;
                var happened = member.AttributeProvider.GetAttributes(typeof(HappenedAtAttribute), inherit: true).OfType<HappenedAtAttribute>().FirstOrDefault();
                var (isMoment, kind) = (isDue || happened is not null, happened is { IsLocal: true } ? DateTimeKind.Local : DateTimeKind.Utc);
                if (isMoment && value is IDictionary moments)
                {
                    foreach (var key in moments.Keys.Cast<object>().ToList())
                        isChanged |= TryCorrect(moments[key]!, isDue, kind, corrected => moments[key] = corrected);
                }
                else if (value is not (DateTime or int or long)) isChanged |= Apply(value);
                else if (isMoment) isChanged |= TryCorrect(value, isDue, kind, corrected => member.ValueProvider.SetValue(record, corrected));
            }
            return isChanged;
        }

        bool ApplyToAll(IEnumerable records)
        {
            var isChanged = false;
            foreach (var record in records) isChanged |= Apply(record);
            return isChanged;
        }

        bool TryCorrect(object moment, bool isDue, DateTimeKind kind, Action<object> set)
        {
            object corrected = moment switch
            {
                DateTime date => Correct(date, isDue),
                long ticks => Correct(new(ticks, kind), isDue).Ticks,
                _ => TimeExtensions.GetTimestampFromDate(Correct(DateTime.SpecifyKind(TimeExtensions.GetDateTimeFromTimestamp((int)moment), kind), isDue)),
            };
            if (corrected.Equals(moment)) return false;
            set(corrected);
            return true;
        }

        DateTime Correct(DateTime date, bool isDue)
        {
            var now = date.Kind == DateTimeKind.Local ? LocalNow : Now;
            if (date <= now) return date;
            // What had ended by then stays ended.
            return isDue ? date > now + Ahead ? date - Ahead : now : DateTime.SpecifyKind(now, date.Kind);
        }
    }
}
