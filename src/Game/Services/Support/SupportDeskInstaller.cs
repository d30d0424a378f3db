/*
 * Binds the support desk's settings and services. The initer gets a node of its own and is made
 * eagerly, so the chat starts without anyone having asked for it.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public sealed class SupportDeskInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<ZendeskSupportConfig>();
        Container.Bind<ZendeskUtils>();
        Container.Bind<ZendeskDataGenerator>();
        Container.Bind<ZendeskInitializer>();
        Container.Bind<ZendeskIniter>().FromNewNode().Eager();
    }
}
