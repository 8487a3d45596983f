namespace Whale.App;

/// <summary>Thrown when the command line contains a mistake. The message is shown to the user.</summary>
sealed class UsageException(string message) : Exception(message);
