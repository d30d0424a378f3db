using Zarnock.Engine.Tasks;

namespace Zarnock.Game.App;

/// <summary>Lets the evening sound from the first screen on.</summary>
sealed class BackgroundMusic(IAudioManager audioManager) : IAppPostLoadInit
{
    const float FadeTime = 3;

    public int Order => 0;

    public void PostLoadInit() => audioManager.PlayMusic("evening", FadeTime).Forget();
}
