using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

/// <summary>Adds the first survey that is due to the popups of the menu.</summary>
public sealed class UserSurveyModule(SurveyProvider provider, Lazy<IPopupStackObservable> stack, Lazy<PopupStackManager> popups) : IPreLoadInit, IPopupStackObserver
{
    public int Order => 1;
    public int StackPriority => 0;

    public void PostLoadInit() => stack.Value.AddObserver(this);

    public Task UpdatePopupStack()
    {
        if (provider.GetAvailableSurvey() is { } survey)
            popups.Value.AddPopupToStack(new() { PanelGuid = UIPanelsGuidUtils.GetGuidByPanelType<SurveyPanel>(), Priority = survey.PopupPriority, PanelData = new SurveyPanelData(survey) });
        return Task.CompletedTask;
    }
}

public sealed class SurveyProvider(SurveyRemoteConfig config, SurveyDataModel model, ILevelModeInfoProvider modes, GameTime time)
{
    public SurveyParameters? GetAvailableSurvey() => Array.Find(config.RemoteData, IsDue);

    bool IsDue(SurveyParameters survey)
    {
        var now = time.LocalNow;
        if (modes.GetLevelModeInfo(ELevelMode.Endless).GetAllCompletedLevelsCount() < survey.CompletedLevelsToShow) return false;
        if (now < TimeExtensions.ParseDateTime(survey.StartTime) || now >= TimeExtensions.ParseDateTime(survey.EndTime)) return false;
        return model.GetSurveyData(survey.SurveyId) is not { } shown
            || !shown.HasApplied && shown.ShowCount <= survey.ReshowCount
            && (now - TimeExtensions.GetDateTimeFromTimestamp(shown.ShowDateTimestamp)).TotalMinutes >= survey.CooldownMinutes;
    }
}

public sealed class SurveyModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<SurveyRemoteConfig>();
        Container.Bind<SurveyProvider>();
        Container.BindInterfaces<UserSurveyModule>();
        Container.BindDebugPanel<SurveyModuleDebug>();
    }
}

public sealed class SurveyModuleDebug(SurveyRemoteConfig config, UIManager uiManager)
{
    const string DebugCategory = "Survey";

    int m_index;

    [Category(DebugCategory), DisplayName("Survey Id"), Sort(1)] public string SurveyId => Selected?.SurveyId ?? "#ERROR";

    SurveyParameters? Selected => config.RemoteData.ElementAtOrDefault(m_index);

    [Category(DebugCategory), DisplayName("<"), Sort(0)] public void PreviewId() => m_index = (m_index > 0 ? m_index : config.RemoteData.Length) - 1;
    [Category(DebugCategory), DisplayName(">")] public void NextId() => m_index = m_index + 1 < config.RemoteData.Length ? m_index + 1 : 0;

    /// <summary>Whether it is due or not.</summary>
    [Category(DebugCategory)]
    public void ShowSurveyPopup()
    {
        if (Selected is { } survey) uiManager.ShowPanel<SurveyPanel>(new SurveyPanelData(survey));
    }
}
