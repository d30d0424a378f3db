/*
 * Tells how a try to start the client ended, and sorts its exception into a kind that decides
 * whether RudderStackIniter tries again.
 */
using System.Net;

namespace Zarnock.Game.Analytics;

readonly record struct InitResult(InitFailureKind FailureKind, Exception? Exception)
{
    public bool Success => Exception is null;

    /// <summary>
    /// The kind means nothing here, so look at Success first.
    /// </summary>
    public static InitResult Ok() => new(InitFailureKind.Unknown, null);

    /// <summary>
    /// A cancellation counts as Cancelled only if this token asked for it; otherwise it ends as
    /// Unknown and may be retried.
    /// </summary>
    public static InitResult Error(Exception error, CancellationToken token) => new(error switch
    {
        OperationCanceledException when token.IsCancellationRequested => InitFailureKind.Cancelled,
        TimeoutException => InitFailureKind.Timeout,
        WebException or HttpRequestException => InitFailureKind.Transient,
        InvalidOperationException or ArgumentException => InitFailureKind.Permanent,
        _ => InitFailureKind.Unknown,
    }, error);
}
