/*
 * Binds the settings, texts, popup controller and waiter of the policy step. The controller is
 * chosen once, at install time, from the configured dialog type.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

sealed class PrivacyPolicyInstaller : Installer
{
    public override void InstallBindings()
    {
        GdprInstaller.BindAwaiting(Container);
        Container.BindSettings<PrivacyPolicyConfig>();
        Container.Bind<PrivacyPolicyLabelProvider>();
        // Any type other than Custom gets the popup without a switch.
        if (GameSettings.Get<PrivacyPolicyConfig>().DialogType == PrivacyPolicyDialogType.Custom) Container.Bind<IPrivacyPolicyController, CanvasPrivacyPolicyController>();
        else Container.Bind<IPrivacyPolicyController, NativePrivacyPolicyController>();
        Container.Bind<IWaiter, PrivacyPolicyWaiter>();
    }
}
