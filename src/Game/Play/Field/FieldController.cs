using Zarnock.Game.Levels;

namespace Zarnock.Game.Play;

/// <summary>The field of the campaign, and of all modes that play like it.</summary>
public sealed class FieldController : BaseFieldController
{
    public override async Task Init(BaseLevelData levelData)
    {
        await InitField(levelData);
        SubscribeKeyboardEvents();
    }
}
