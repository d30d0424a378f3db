using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Play;

namespace Zarnock.Game.Screens;

/// <summary>Tells how long the player needed for the level.</summary>
public sealed class QuoteLevelTimerWidget : UiComponent
{
    [Wired] internal Node m_root = null!;
    [Wired] internal Glyphora m_timerText = null!;
    internal string m_textKey = "Level Time N";

    bool m_canShow;

    /// <summary>Levels of several stages tell no time.</summary>
    public void Initialize(SolvedLevel level)
    {
        m_canShow = level.Data.GetCurrentLevelVariant()?.IsComplexLevel() != true;
        if (m_canShow) m_timerText.SetText(Terms.Translate(m_textKey, GetTimer(level.Time)));
        else Node.ActiveSelf = false;
    }

    public void ShowWidget() => m_root.ActiveSelf = m_canShow;

    /// <summary>"07:05", or from an hour on "1:5:3", however many hours there are.</summary>
    public static string GetTimer(float seconds)
    {
        var time = TimeSpan.FromSeconds(Math.Floor(seconds));
        return time.TotalHours < 1
            ? time.ToString(@"mm\:ss", CultureInfo.InvariantCulture)
            : $"{(int)time.TotalHours}:{time.Minutes}:{time.Seconds}";
    }
}
