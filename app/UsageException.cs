namespace Whale.App;

/// <summary>The command line contains a mistake, which the message explains to the user.</summary>
sealed class UsageException(string message) : Exception(message);
