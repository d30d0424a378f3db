namespace Zarnock.Engine.Composition;

public sealed partial class Container
{
    /// <summary>Throws one error that tells everything <see cref="FindFaults"/> found.</summary>
    public void Check()
    {
        if (FindFaults() is { } faults) throw new BindingException(faults);
    }

    /// <summary>Looks through all bindings, without making anything, for what is missing or goes in circles. Null when all is well.</summary>
    public string? FindFaults()
    {
        var faults = new List<string>();
        var visited = new HashSet<Binding>();
        var bound = m_inOrder.FindAll(b => b.ContractCount > 0);
        foreach (var binding in bound) CheckCircles(binding, [], visited, faults);
        foreach (var binding in bound) binding.AddMissing(faults);
        return faults.Count == 0 ? null : $"The container is not complete:\n- {string.Join("\n- ", faults.Distinct())}";
    }

    /// <summary>The needs of a class that nothing here can meet, besides those given by hand.</summary>
    internal IEnumerable<string> MissingFor(Type type, IEnumerable<Type> given, bool isMade)
    {
        var injector = Injector.Of(type);
        if (isMade && injector.Constructor is null) yield return $"{Names.Of(type)} can't be made";
        var left = given.ToList();
        foreach (var need in injector.AllNeeds)
        {
            var index = left.FindIndex(need.Type.IsAssignableFrom);
            if (index >= 0) left.RemoveAt(index);
            else if (Fault(need, type) is { } fault) yield return $"{Names.Of(type)} ({need.Where}): {fault}";
        }
    }

    string? Fault(Need need, Type target)
    {
        try
        {
            if (Find(need.Type, need.Id, target) is not null || need.IsOptional || IsBuiltIn(need.Type)) return null;
            return $"nothing is bound for {need}";
        }
        catch (BindingException e)
        {
            return e.Message;
        }
    }

    static bool IsBuiltIn(Type type) => type == typeof(Container) || type == typeof(SignalBus) || ItemOf(type) is not null
        || type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Lazy<>);

    /// <summary>Follows the constructors: members are filled later and may go in circles.</summary>
    void CheckCircles(Binding binding, List<Binding> path, HashSet<Binding> visited, List<string> faults)
    {
        var start = path.IndexOf(binding);
        if (start >= 0)
        {
            faults.Add($"to be made, {string.Join(" needs ", path.Skip(start).Append(binding).Select(b => Names.Of(b.Type)))}");
            return;
        }
        if (!visited.Add(binding) || !binding.IsPlain) return;
        path.Add(binding);
        foreach (var need in Injector.Of(binding.Type).Parameters)
            if (Fault(need, binding.Type) is null && Find(need.Type, need.Id, binding.Type) is { } next) CheckCircles(next, path, visited, faults);
        path.RemoveAt(path.Count - 1);
    }
}
