/*
 * Turns a stage and its saved strengths into blocks on the field. For each block it makes a view
 * and a controller and hands the pair to the field controller, which listens for taps from then
 * on. Words that are open already are painted last.
 */
using System.Numerics;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Lays out a stage as the player has left it.</summary>
public sealed class WordsExcavationFieldBuilder(Container container, WordsExcavationLocalDataProvider localData, WordsExcavationDataModel model)
{
    public void Build(WordsExcavationFieldData stage, WordsExcavationFieldController field)
    {
        var layout = localData.GetCellSizeData(stage.Width, stage.Height);
        var blocks = new Vector2(stage.Width, stage.Height);
        // The offset counts on both sides: 6 blocks of 100 with an offset of 20 make a back of
        // 640.
        field.Begin(stage, layout.CellSize * blocks + new Vector2(2 * layout.FieldBackOffset));
        foreach (var block in stage.Cells)
        {
            var place = block.Coordinate;
            // Centres the grid and turns Y over, since places count downwards: with 4 by 4 blocks
            // of 100, place (0, 0) lies at (-150, 150) and (3, 3) at (150, -150).
            var position = layout.CellSize * new Vector2(place.X + 0.5f - blocks.X / 2, blocks.Y / 2 - 0.5f - place.Y);
            var view = container.Instantiate(Template.Of<WordsExcavationFieldCellTemplate>(), field.View.FieldCellsContent);
            view.Place(position, layout, localData.GetRandomBlockRotation(), isHard: block.Strength > 1);
            field.View.AddEmptyCell(position, layout.CellSize);

            // No saved strength means that the block is new. Its full strength is saved at once,
            // because the field ignores taps on a block without one.
            if (model.GetCellStrength(place) is not { } strength) model.SetCellStrength(place, strength = block.Strength);
            var cell = container.Create<WordsExcavationFieldCellController>();
            cell.Initialize(view, new(place.X, place.Y, block.Value ?? "", block.Strength, strength));
            field.AddCell(place, cell);
        }
        // Runs after the loop above, since painting a word looks up its blocks in the field.
        foreach (var (index, word) in stage.WordsCoordinates.Index())
            if (model.IsWordOpened(word)) field.SetWordOpenedInstant(index);
    }
}
