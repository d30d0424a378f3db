/*
 * Debug controls that step through the configured surveys by index and open the popup of the
 * selected one, past the checks of SurveyProvider.
 */
using System.ComponentModel;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

public sealed class SurveyModuleDebug(SurveyRemoteConfig config, UIManager uiManager)
{
    const string DebugCategory = "Survey";

    int m_index;

    [Category(DebugCategory), DisplayName("Survey Id"), Sort(1)] public string SurveyId => Selected?.SurveyId ?? "#ERROR";

    /// <summary>
    /// Null when the index is outside the list, as with an empty list or one that has become
    /// shorter.
    /// </summary>
    SurveyParameters? Selected => config.RemoteData.ElementAtOrDefault(m_index);

    /// <summary>
    /// Wraps from the first to the last: with 3 surveys, 0 becomes 2. An empty list gives -1, which
    /// Selected reads as null.
    /// </summary>
    [Category(DebugCategory), DisplayName("<"), Sort(0)] public void PreviewId() => m_index = (m_index > 0 ? m_index : config.RemoteData.Length) - 1;
    [Category(DebugCategory), DisplayName(">")] public void NextId() => m_index = m_index + 1 < config.RemoteData.Length ? m_index + 1 : 0;

    /// <summary>Whether it is due or not.</summary>
    [Category(DebugCategory)]
    public void ShowSurveyPopup()
    {
        if (Selected is { } survey) uiManager.ShowPanel<SurveyPanel>(new SurveyPanelData(survey));
    }
}
