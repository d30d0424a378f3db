using R3;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Play.Hints;

/// <summary>The player's hints, and what the counters on the screens show of them.</summary>
[StoredAs("Zarnock.Play.HintStorageModel")]
public sealed class HintStorageModel : BinaryDataModel<HintStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    public event Action? OnHintsCountChanged;

    /// <summary>Shows a number that is not, or not yet, the player's own.</summary>
    public ReactiveCommand<int> EventSetCounterView { get; } = new();

    /// <summary>False while hints are on their way to the counter.</summary>
    public bool EnableViewAutoUpdate { get; set; } = true;

    /// <summary>Whoever adds hints saves them, too.</summary>
    public void AddHintsCount(int value)
    {
        Data.HintCount = (int)Math.Clamp((long)Data.HintCount + value, int.MinValue, int.MaxValue);
        if (EnableViewAutoUpdate) FireHintCountChanged();
    }

    /// <summary>Gives a new player the first hints.</summary>
    public void InitializeStartHints(int count)
    {
        if (Data.HintCount >= 0) return;
        Data.HintCount = count;
        Save();
    }

    public void FireHintCountChanged() => OnHintsCountChanged?.Invoke();

    public void FireEventSetCounterView(int counter) => EventSetCounterView.Execute(counter);
}
