/*
 * Describes why a secret could not be had, with a code that callers can branch on and a header for
 * logs. A missing secret has its own subclass, so it can be caught apart from the rest.
 */
using System.Net;

namespace Zarnock.Game.Services;

public enum SecretErrorCode
{
    Unknown = 0,
    NoInternet = 1,
    Timeout = 2,
    InvalidCredentials = 3,
    AccessDenied = 4,
    NotFound = 5,
    EmptyValue = 6,
}

public class SecretProviderException(string message, SecretErrorCode code, string? secretName = null, Exception? inner = null) : Exception(message, inner)
{
    public SecretErrorCode Code => code;
    public string? SecretName => secretName;

    /// <summary>Asking again later may help.</summary>
    public bool IsTransient => code is SecretErrorCode.Unknown or SecretErrorCode.NoInternet or SecretErrorCode.Timeout;

    /// <summary>What the service answered, if it did.</summary>
    public HttpStatusCode? HttpStatusCode { get; init; }

    /// <summary>
    /// Leaves out the message and the secret's name. A missing secret without a status gives
    /// "code=NotFound, transient=False, http=&lt;null&gt;".
    /// </summary>
    public string ToLogHeader() => $"code={Code}, transient={IsTransient}, http={HttpStatusCode?.ToString() ?? "<null>"}";
}

public sealed class SecretNotFoundException(string secretName, Exception? inner = null)
    : SecretProviderException($"Secret '{secretName}' not found", SecretErrorCode.NotFound, secretName, inner);
