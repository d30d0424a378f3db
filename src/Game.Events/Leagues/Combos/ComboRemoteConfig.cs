using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Play reads the rules from the copy that the week has made of them: see <see cref="ComboDataProvider"/>.</summary>
public sealed class ComboRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("weekly_tournament_combo_data", typeof(ComboRemoteData))] public ComboRemoteData ComboRemoteData = new();
    [RemoteJSONFieldGrowthbook("weekly_tournament_combo_feedback", typeof(ComboFeedbackData))] public ComboFeedbackData ComboFeedbackData = new();

    /// <summary>The longest combos first.</summary>
    public List<ComboVisualData> ComboVisualDataList = [];

    public ComboVisualData? GetComboVisualData(int comboValue) => ComboVisualDataList.Find(data => data.ComboValue <= comboValue);
}

/// <summary>How combos look from one length on.</summary>
public sealed class ComboVisualData
{
    public int ComboValue { get; set; }
    public Color FeedbackMainColor { get; set; } = Color.White;
    public Color FeedbackSideColor { get; set; } = Color.White;
    public Color FeedbackTriangleColor { get; set; } = Color.White;
    public Color ProgressBarColor { get; set; } = Color.White;
}
