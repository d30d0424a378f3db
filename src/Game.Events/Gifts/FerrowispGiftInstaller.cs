using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Gifts;

/// <summary>A gift has been taken, and its hints have arrived.</summary>
public sealed record FerrowispGiftClaimedSignal;

public sealed class FerrowispGiftInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<FerrowispGiftRemoteConfig>();
        Container.Bind<FerrowispGiftDataProvider>();
        Container.BindInterfaces<FerrowispGiftCore>();
        Container.BindPart(ScreenPlace.CampaignButton, FerrowispGiftWidget.Create);
        Container.BindPart(ScreenPlace.ResultProgress, EndlessResultPopupProgressItemWidget.Create);
        Container.Signals.Declare<FerrowispGiftClaimedSignal>(SignalRule.Optional);
    }
}
