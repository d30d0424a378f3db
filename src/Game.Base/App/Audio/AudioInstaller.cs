/*
 * Binds what the game needs to play audio: the manager, its database from settings, and a factory
 * for each of the three commands. The manager is built eagerly from the template below, and
 * BackgroundMusic joins the steps that run after loading.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.App;

sealed class AudioInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<IAudioManager, AudioManager>().FromTemplate(Template.Of<AudioManagerTemplate>()).Eager();
        Container.BindSettings<AudioDatabase>();
        Container.Bind<PlaySoundCommand.Factory>();
        Container.Bind<PlayMusicCommand.Factory>();
        Container.Bind<ChangeVolumeCommand.Factory>();
        Container.Bind<IAppPostLoadInit, BackgroundMusic>();
    }

    sealed class AudioManagerTemplate : Template<AudioManager>
    {
        /// <summary>
        /// The pool is assigned to the manager's field in the same expression that hangs it under
        /// "Sources", so the manager uses the very component that is in the scene.
        /// </summary>
        protected override Node Build(AudioManager manager) => new("AudioManager")
        {
            manager,
            new Node("Sources") { (manager.m_poolSources = new PoolSources()) },
        };
    }
}
