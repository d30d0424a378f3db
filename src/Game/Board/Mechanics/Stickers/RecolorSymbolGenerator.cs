/*
 * Colours the tagged cells once, when the mechanics are generated; moves don't affect them.
 */
using Zarnock.Engine;
using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

/// <summary>Gives marked letters a colour of their own.</summary>
public sealed class RecolorSymbolGenerator : BaseFieldMechanicGenerator
{
    public override string GetName() => "[ПЕРЕКРАШИВАНИЕ СИМВОЛОВ]";
    public override int Priority => 0;

    public override Task GenerateMechanics()
    {
        foreach (var tag in m_tagParseData)
        {
            // The tag's first parameter is the colour. If it is missing or isn't a hex colour,
            // only this tag is skipped.
            if (!Color.TryHex(tag.Parameters.Values.FirstOrDefault(), out var color)) continue;
            foreach (var cell in GetTaggedCells(tag)) cell.SetColor(color);
        }
        return Task.CompletedTask;
    }

    protected override void MechanicProcess(EndMoveData endMoveData) { }
}
