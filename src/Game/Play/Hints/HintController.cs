using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Play.Hints;

/// <summary>The hints of a level.</summary>
[Unfinished("everything but its names")]
public class HintController : UiComponent
{
    public void Initialize(BaseLevelData levelData) { }
    public void DeInitialize() { }
}
