namespace Whale.Media.PictureBooks;

/// <summary>Requests a film from the server. Its content can be read while it arrives.</summary>
public delegate Task<HttpResponseMessage> VideoRequest(string videoId, string serverFileName, CancellationToken cancelled);
