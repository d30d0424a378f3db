using System.Reflection;

namespace Zarnock.Testing;

/// <summary>Finds who is still called though he has gone: whoever forgets to unsubscribe stays in memory, and answers for a screen that nobody sees.</summary>
public static class Listeners
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Looks through all that can be reached from an object.</summary>
    public static IReadOnlySet<string> FindLeft(object root, Func<object, bool> isGone)
    {
        var (left, seen, waiting) = (new SortedSet<string>(StringComparer.Ordinal), new HashSet<object>(ReferenceEqualityComparer.Instance), new Stack<object>([root]));
        while (waiting.TryPop(out var holder))
        {
            if (holder is Array items)
                foreach (var item in items) Meet(item);
            else
                for (var type = holder.GetType(); type is not null; type = type.BaseType)
                    foreach (var field in type.GetFields(Own)) Meet(field.GetValue(holder));
        }
        return left;

        void Meet(object? value)
        {
            if (value is Delegate calls)
            {
                foreach (var call in calls.GetInvocationList())
                {
                    // A lambda that uses local values hangs on an object of its own.
                    var target = call.Target?.GetType().GetField("<>4__this")?.GetValue(call.Target) ?? call.Target;
                    if (target is not null && isGone(target)) left.Add($"{target.GetType().Name} has gone, and its {call.Method.Name} is still called: it never unsubscribed.");
                    else Meet(call.Target);
                }
            }
            else if (value is not (null or string or Pointer or MemberInfo or Thread) && !value.GetType().IsPrimitive
                && value.GetType().GetElementType()?.IsPrimitive != true && !isGone(value) && (value is ValueType || seen.Add(value))) waiting.Push(value);
        }
    }
}
