/*
 * Edits a tree of LoopStage nodes in place by giving nodes new Children arrays. Prepend,
 * InsertBefore and InsertAfter differ only in the step and offset they hand to Insert, which finds
 * the parent by type and throws if the stage or step is missing. RemoveAll walks the tree instead,
 * and finding no match is no error.
 */
using Zarnock.Engine.Loop;

namespace Halvane;

/// <summary>Puts entries into the stages of the frame loop and takes them out again.</summary>
static class LoopStageEditing
{
    internal static void Prepend(this LoopStage root, Type stage, LoopStage entry) => root.Insert(stage, null, 0, entry);
    internal static void InsertBefore(this LoopStage root, Type stage, Type step, LoopStage entry) => root.Insert(stage, step, 0, entry);
    internal static void InsertAfter(this LoopStage root, Type stage, Type step, LoopStage entry) => root.Insert(stage, step, 1, entry);

    /// <summary>Removes the stages that answer true, wherever they are.</summary>
    internal static void RemoveAll(this LoopStage stage, Predicate<Type> match)
    {
        // The root itself is never tested, only what lies below it.
        if (Array.Exists(stage.Children, child => match(child.Type)))
            stage.Children = Array.FindAll(stage.Children, child => !match(child.Type));
        // Reads Children after the filtering, so removed stages aren't descended into.
        foreach (var child in stage.Children) child.RemoveAll(match);
    }

    static void Insert(this LoopStage root, Type stage, Type? step, int offset, LoopStage entry)
    {
        var parent = root.Find(stage) ?? throw new InvalidOperationException($"The frame loop has no stage {stage.Name}.");
        var index = step is null ? 0 : Array.FindIndex(parent.Children, child => child.Type == step);
        if (index < 0) throw new InvalidOperationException($"Stage {stage.Name} of the frame loop has no step {step!.Name}.");
        // With children A, B, C and step B the index is 1: offset 0 gives A, entry, B, C and
        // offset 1 gives A, B, entry, C.
        parent.Children = [.. parent.Children[..(index + offset)], entry, .. parent.Children[(index + offset)..]];
    }

    static LoopStage? Find(this LoopStage stage, Type type)
    {
        // Depth first and starting with the root itself, so the first of several stages of one
        // type wins.
        if (stage.Type == type) return stage;
        foreach (var child in stage.Children)
            if (child.Find(type) is { } found) return found;
        return null;
    }
}
