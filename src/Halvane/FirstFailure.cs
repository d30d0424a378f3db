using System.Runtime.ExceptionServices;

namespace Halvane;

/// <summary>Lets everybody run though some fail: the first exception is thrown at the end, the others are logged.</summary>
struct FirstFailure
{
    ExceptionDispatchInfo? first;

    internal void Add(Exception exception)
    {
        if (first is null) first = ExceptionDispatchInfo.Capture(exception);
        else Cat.MeowException(exception);
    }

    internal readonly void Throw() => first?.Throw();
}
