/*
 * Offers a survey whenever the menu gathers its popups. After loading, the module registers itself
 * as an observer of the popup stack; each update then asks SurveyProvider for a due survey and
 * queues SurveyPanel with that survey's priority. The installer binds the config, provider, module
 * and debug panel.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

/// <summary>Adds the first survey that is due to the popups of the menu.</summary>
public sealed class UserSurveyModule(SurveyProvider provider, Lazy<IPopupStackObservable> stack, Lazy<PopupStackManager> popups) : IPreLoadInit, IPopupStackObserver
{
    public int Order => 1;
    public int StackPriority => 0;

    /// <summary>
    /// The Lazy dependencies are first resolved here and in UpdatePopupStack, not while the module
    /// is being constructed.
    /// </summary>
    public void PostLoadInit() => stack.Value.AddObserver(this);

    public Task UpdatePopupStack()
    {
        // With nothing due, the stack is left untouched.
        if (provider.GetAvailableSurvey() is { } survey)
            popups.Value.AddPopupToStack(new()
            {
                PanelGuid = UIPanelsGuidUtils.GetGuidByPanelType<SurveyPanel>(), Priority = survey.PopupPriority, PanelData = new SurveyPanelData(survey),
            });
        return Task.CompletedTask;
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
