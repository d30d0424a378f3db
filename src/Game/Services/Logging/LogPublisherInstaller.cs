/*
 * Makes GDriveLogPublisher the container's ILogPublisher, binds the settings it needs, and adds a
 * debug panel that starts an upload of all logs through that interface without waiting for it to
 * finish.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

public sealed class LogPublisherInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<LogPublisherConfig>();
        Container.Bind<ILogPublisher, GDriveLogPublisher>();
        Container.BindDebugPanel<LogPublisherDebugPanel>();
    }
}

public sealed class LogPublisherDebugPanel(ILogPublisher publisher)
{
    [Category("Logs")]
    public void UploadLogs() => publisher.PublishAllLogsAsync().Forget();
}
