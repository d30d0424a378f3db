using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Saver;

/// <summary>A game that consists of nothing but its saves.</summary>
public sealed class SavingGame : IDisposable
{
    readonly Container m_container;

    public SavingGame(TimeProvider? clock = null)
    {
        Host = new GameHost(clock);
        ProjectContext.Installing += context => context.Installers.Add(new ModelsInstaller());
        m_container = ProjectContext.Start(new SaveSystemInstaller()).Container;
        IsLoaded = true;
        Host.Run(async () =>
        {
            foreach (var waiter in m_container.ResolveAll<IWaiter>().InOrder()) IsLoaded &= await waiter.GetWaiter()!.Execute();
        }, frameLimit: clock == TimeProvider.System ? int.MaxValue : 10_000); // On a real clock frames don't wait for the disk.
    }

    public GameHost Host { get; }
    public bool IsLoaded { get; private set; }

    public PlainModel Plain => m_container.Resolve<PlainModel>();
    public SeparateModel Separate => m_container.Resolve<SeparateModel>();
    public BinaryModel Binary => m_container.Resolve<BinaryModel>();

    public Progress[] Records => [Plain.Data, Separate.Data.Progress, Binary.Data.Progress];

    /// <summary>Changes and saves everything. Ends when all of it is on the disk.</summary>
    public async Task Save(int step)
    {
        foreach (var record in Records) record.Advance(step);
        foreach (var model in (DataModel[])[Plain, Separate, Binary]) model.Save();
        await Task.WhenAll(Binary.Saving, m_container.Resolve<ISaveService>().ApplyChangesAsync());
    }

    public void Dispose() => Host.Dispose();

    sealed class ModelsInstaller : Installer
    {
        public override void InstallBindings()
        {
            DataModel.BindData<PlainModel>(Container);
            DataModel.BindData<SeparateModel>(Container);
            DataModel.BindData<BinaryModel>(Container);
            Container.Bind<IWaiter, AutoLoadingDataModelsWaiter>();
        }
    }
}
