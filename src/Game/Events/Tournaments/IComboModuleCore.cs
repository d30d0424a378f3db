using Zarnock.Engine;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events;

/// <summary>Counts right letters in a row.</summary>
public interface IComboModuleCore
{
    /// <summary>None while there are no combos.</summary>
    ComboTimerController? Timer { get; }
}

[Unfinished("there are no combos yet")]
public sealed class ComboModuleCore : IComboModuleCore
{
    public ComboTimerController? Timer => null;
}

/// <summary>How a combo of one length looks.</summary>
public sealed record ComboVisualData(int ComboValue, Color FeedbackMainColor, Color FeedbackSideColor, Color FeedbackTriangleColor);

[Unfinished("its looks and rules; there are no combos yet")]
public sealed class ComboRemoteConfig
{
    public List<ComboVisualData> ComboVisualDataList { get; } = [];

    public ComboVisualData? GetComboVisualData(int comboValue) => ComboVisualDataList.Find(data => data.ComboValue == comboValue);
}
