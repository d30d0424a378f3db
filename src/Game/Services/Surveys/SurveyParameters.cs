namespace Zarnock.Game.Services;

public sealed class SurveyParameters
{
    public string SurveyId = "", SurveyLink = "";

    /// <summary>Local times, "dd/MM/yyyy HH:mm:ss". The end is not part of it.</summary>
    public string StartTime = "", EndTime = "";

    /// <summary>Between two showings.</summary>
    public float CooldownMinutes;

    /// <summary>Levels of the endless campaign.</summary>
    public int CompletedLevelsToShow;
    public int PopupPriority;

    /// <summary>Showings after the first.</summary>
    public int ReshowCount;

    /// <summary>The thanks for opening it.</summary>
    public int HintsCount;
    public bool UseImage;
    public List<LocalizedText>? TitleText, DescriptionText, ButtonText;
}
