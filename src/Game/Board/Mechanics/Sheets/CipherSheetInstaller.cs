/*
 * Declares the preview signal and binds the sheet classes, with the activation element and the
 * analytics provider bound by their interfaces for others to collect.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Board;

public sealed class CipherSheetInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Signals.Declare<CipherSheetPreviewShowSignal>(SignalRule.Optional);
        Container.BindSettings<CipherSheetConfig>();
        Container.BindAll<CipherSheetController>();
        Container.BindInterfaces<CipherSheetActivationElement>();
        Container.BindInterfaces<CipherAnalyticsEventParametersProvider>();
    }
}
