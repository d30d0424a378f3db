namespace Zarnock.Game.Events.Leagues;

/// <summary>Tells the rules of combos, which are those that the week of the leagues began with.</summary>
public sealed class ComboDataProvider(ComboRemoteConfig config, WeeklyTournamentProvider tournament)
{
    /// <summary>The switch alone, whether or not the player is in a league.</summary>
    public bool IsComboActive => GetRemoteData().IsEnabled;

    /// <summary>Right letters in a row count more.</summary>
    public bool IsComboEnabled() => tournament.IsTournamentHasShown && tournament.IsTournamentActive && IsComboActive;

    public ComboRemoteData GetRemoteData() => tournament.GetCachedSettings().ComboRemoteData;
    public ComboFeedbackData GetComboFeedbackData() => tournament.GetCachedSettings().ComboFeedbackData;
    public ComboVisualData? GetComboVisualData(int comboValue) => config.GetComboVisualData(comboValue);

    /// <summary>This value earns praise.</summary>
    public bool IsNewCombo(int comboValue) => GetComboFeedbackData().GetPhrases(comboValue) is not null;
}
