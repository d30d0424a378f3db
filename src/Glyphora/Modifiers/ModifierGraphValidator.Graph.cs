/*
 * Walks graphs of modifiers depth first and reports repeated instances, shared identities and,
 * when the configuration is checked, missing or recursive presets and faulty rules. A caller rents
 * a Graph, visits one or more roots and disposes it. Modifiers and identities gather over the
 * roots of one rental, so a modifier shared between two roots is found as well. Each step down
 * adds to the path, and Leave takes it off again. With a result list the issues are added to it,
 * otherwise the first one is thrown.
 */
using Zarnock.Engine;

namespace Halvane;

static partial class ModifierGraphValidator
{
    /// <summary>One walk over a graph. Kept for the next one, since every modifier is checked when a text gets it.</summary>
    sealed partial class Graph : IDisposable
    {
        [ThreadStatic] static Graph? kept;

        readonly HashSet<BaseModifier> nodes = [];

        /// <summary>Null for an identity that several modifiers have.</summary>
        readonly Dictionary<StateNodeId, BaseModifier?> identified = [];

        /// <summary>
        /// A preset is listed only while its own graph is walked, so meeting a listed one means
        /// that a reference leads back to it.
        /// </summary>
        readonly List<ModifierGraphPreset> openPresets = [];

        /// <summary>Where the walk stands, written out only when there is something to say.</summary>
        readonly List<(string Name, int Index)> path = [];

        List<ModifierGraphIssue>? result;
        List<BaseModifier>? collected;
        bool checksConfiguration;
        bool ownedOnly;

        /// <param name="result">Takes the issues; without it the first one is thrown.</param>
        /// <param name="configuration">Looks into presets and rules too.</param>
        /// <param name="ownedOnly">Stays within what the modifiers own.</param>
        /// <param name="collected">Takes the modifiers.</param>
        public static Graph Rent(
            List<ModifierGraphIssue>? result = null, bool configuration = false, bool ownedOnly = false, List<BaseModifier>? collected = null)
        {
            // The kept instance is taken out while in use, so a second rental on the same thread
            // before Dispose gets one of its own.
            var graph = kept ?? new();
            kept = null;
            (graph.result, graph.collected, graph.checksConfiguration, graph.ownedOnly) = (result, collected, configuration, ownedOnly);
            return graph;
        }

        /// <summary>
        /// A thrown issue skips the Leave calls, so the path and the open presets can still hold
        /// entries here and must be emptied for the next rental.
        /// </summary>
        public void Dispose()
        {
            nodes.Clear();
            identified.Clear();
            openPresets.Clear();
            path.Clear();
            changes.Clear();
            (result, collected) = (null, null);
            kept = this;
        }

        public void VisitRoot(string name, BaseModifier? root, int index = -1)
        {
            path.Add((name, index));
            Visit(root);
            Leave();
        }

        public void VisitRoot(string name, ModifierGraphPreset preset)
        {
            path.Add((name, -1));
            VisitPreset(preset);
            Leave();
        }

        void Visit(BaseModifier? node)
        {
            if (node is null)
            {
                Report("Modifier node is null.");
                return;
            }
            // A modifier met again is not entered a second time, which ends the walk of a cycle.
            if (!nodes.Add(node))
            {
                Report("Modifier instance is used more than once or forms a cycle.");
                return;
            }
            collected?.Add(node);
            if (!identified.TryAdd(node.NodeId, node))
            {
                // The null stays for a third modifier too, as TryAdd fails on the existing key, so
                // FindMistake accepts none of them as a target.
                identified[node.NodeId] = null;
                Report($"Modifier node identity '{node.NodeId}' is used more than once.");
            }
            if (checksConfiguration && node is InteractiveModifierBase interactive) CheckRules(interactive);

            var children = ownedOnly ? node.OwnedChildren : node.Children;
            // A reference that has a runtime copy is walked through its children; one without is
            // followed into its preset.
            if (checksConfiguration && children is null && node is ModifierGraphModifier reference) VisitReference(reference.Preset);
            for (var i = 0; i < children?.Count; i++)
            {
                if (children[i] is not { } child) continue;
                path.Add(("children", i));
                Visit(child);
                Leave();
            }
        }

        void VisitReference(ModifierGraphPreset? preset)
        {
            path.Add(("preset", -1));
            if (!EngineObject.Exists(preset))
            {
                Report("ModifierGraphModifier requires a preset.");
            }
            else if (openPresets.Contains(preset))
            {
                Report("Modifier graph contains a recursive preset reference.");
            }
            else
            {
                path.Add(("root", -1));
                VisitPreset(preset);
                Leave();
            }
            Leave();
        }

        void VisitPreset(ModifierGraphPreset preset)
        {
            if (preset.Root is null)
            {
                Report($"Modifier graph preset '{preset.Name}' requires a root modifier.");
                return;
            }
            openPresets.Add(preset);
            Visit(preset.Root);
            openPresets.RemoveAt(openPresets.Count - 1);
        }

        void Leave() => path.RemoveAt(path.Count - 1);

        void Report(string message) => Report(DescribePath(), message);

        void Report(string where, string message)
        {
            if (result is null) throw new InvalidOperationException($"{where}: {message}");
            result.Add(new(where, message));
        }

        /// <summary>
        /// The steps (roots, 2) and (children, 0) give roots[2].children[0]; a negative index
        /// leaves out the brackets.
        /// </summary>
        string DescribePath() => string.Join('.', path.Select(static step => step.Index < 0 ? step.Name : $"{step.Name}[{step.Index}]"));
    }
}
