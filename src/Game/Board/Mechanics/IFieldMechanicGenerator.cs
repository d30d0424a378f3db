using Zarnock.Game.Play;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Game.Board;

/// <summary>Puts on a board what one kind of tag in the level's text asks for, and lets it react to every move.</summary>
public interface IFieldMechanicGenerator
{
    /// <summary>The lowest comes onto the board first.</summary>
    int Priority { get; }

    Task GenerateMechanics();
    void Initialize(BaseFieldController fieldController, List<TagParseData> tagParseData);
    void DeInitialize();

    /// <summary>For logs: anything in brackets that tells it from the others, such as "[FOG]".</summary>
    string GetName();
}
