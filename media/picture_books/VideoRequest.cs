namespace Whale.Media.PictureBooks;

/// <summary>Asks the server for a film; the answer is read while it comes.</summary>
public delegate Task<HttpResponseMessage> VideoRequest(string videoId, string serverFileName, CancellationToken cancelled);
