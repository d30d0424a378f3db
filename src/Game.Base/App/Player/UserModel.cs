using Newtonsoft.Json;
using R3;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.App;

/// <summary>What is kept about the player.</summary>
public sealed class UserModel
{
    IDisposable? m_timer;

    public BonusTime CurrentTimeBonus { get; set; } = new();
    public ReactiveProperty<bool> IsBonusTimeActive { get; } = new(false);
    public LevelsData LevelsData { get; set; } = new();
    public string? Id { get; set; }
    public float PlayTime { get; set; }
    public bool FirstBonusTimeReceived { get; set; }
    /// <summary>These three are kept for their names in saves: <see cref="AudioManager"/> and <c>VibrationController</c> know what the player has chosen.</summary>
    public bool SoundEnabled { get; set; } = true;
    public bool MusicEnabled { get; set; } = true;
    public bool VibrationEnabled { get; set; } = true;
    public List<string> PassedTutorials { get; set; } = [];
    public List<IItem> Items { get; } = [];
    public List<IItem> EquippedItems { get; } = [];
    /// <summary>Nothing counts here; earlier versions expect it in the file.</summary>
    public int FailsCount => 0;

    // The progress in the bundle that is played.
    [JsonIgnore] public int CurrentLevelNumber { get => Current.CurrentLevelNumber; set => Current.CurrentLevelNumber = value; }
    [JsonIgnore] public ReactiveProperty<int> CurrentLevelIndex => Current.CurrentLevelIndex;
    [JsonIgnore] public ReactiveProperty<int> CurrentSubLevel => Current.CurrentSubLevel;
    [JsonIgnore] public int AttemptsLevel { get => Current.AttemptsLevelIndex; set => Current.AttemptsLevelIndex = value; }
    [JsonIgnore] public int AttemptsCount { get => Current.AttemptsCount; set => Current.AttemptsCount = value; }

    /// <summary>How long the bonus still lasts.</summary>
    [JsonIgnore] public TimeSpan BonusTimeLeft => TimeSpan.FromTicks(Math.Max(CurrentTimeBonus.EndTime - UtcNow.Ticks, 0));

    LevelsBundleProgressData Current => LevelsData.Current;

    static DateTime UtcNow => GameHost.Current.Time.UtcNow;

    public void AddCurrentLevelIndexToCompleted() => Current.CompletedLevels.Add(CurrentLevelIndex.Value);

    /// <summary>Makes time count for more: 150 is half as much again.</summary>
    public void SetBonusTime(float multiplierPercent, double seconds)
    {
        FirstBonusTimeReceived = true;
        CurrentTimeBonus = new() { EndTime = UtcNow.AddSeconds(seconds).Ticks, AddPercentes = multiplierPercent - 100 };
        AfterLoad();
    }

    /// <summary>A time with what the bonus adds to it.</summary>
    public float GetTotalTime(float time) => BonusTimeLeft > TimeSpan.Zero ? time + CurrentTimeBonus.AddPercentes * time / 100 : time;

    /// <summary>Sees to it that the bonus ends in time.</summary>
    public void AfterLoad()
    {
        EndTimer();
        RefreshBonusTime();
        if (IsBonusTimeActive.Value) m_timer = Observable.Interval(TimeSpan.FromSeconds(1)).Subscribe(_ => RefreshBonusTime());
    }

    internal void EndTimer()
    {
        m_timer?.Dispose();
        m_timer = null;
    }

    void RefreshBonusTime()
    {
        IsBonusTimeActive.Value = BonusTimeLeft > TimeSpan.Zero;
        if (!IsBonusTimeActive.Value) EndTimer();
    }
}

/// <summary>A time in which time counts for more.</summary>
public sealed class BonusTime
{
    public float AddPercentes { get; set; }

    /// <summary>In ticks, UTC.</summary>
    [DueAt] public long EndTime { get; set; }
}
