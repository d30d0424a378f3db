using Zarnock.Engine;

namespace Zarnock.Game.Services;

/// <summary>Knows whether the settings offer a reward for the consent to tracking.</summary>
[Unfinished("nobody is asked for it yet")]
public sealed class IdfaDataProvider
{
    public bool CanShowSettingsWidget => false;
}
