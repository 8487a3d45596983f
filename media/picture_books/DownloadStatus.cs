namespace Whale.Media.PictureBooks;

public enum DownloadStatus { NotStarted = 0, Downloading = 1, Completed = 2, Failed = 3, Cached = 4 }
