namespace Whale.Media.Film;

/// <summary>Why a film can't be played.</summary>
public enum FilmFault
{
    Missing,
    Forbidden,

    /// <summary>The film is damaged, or has a format that even VLC doesn't know.</summary>
    Unreadable,

    /// <summary>The film is damaged, or has a format that only VLC knows.</summary>
    UnreadableWithoutVlc,

    /// <summary>There is neither VLC nor a browser that works.</summary>
    NoDecoder,
}

public static class FilmFaults
{
    /// <summary>Returns the error message for the child.</summary>
    public static string ToText(this FilmFault fault) => fault switch
    {
        FilmFault.Missing => "文件不存在或无法访问，请重新选择",
        FilmFault.Forbidden => "文件访问权限不足，请检查存储权限",
        FilmFault.Unreadable => "视频格式不支持，请选择MP4或其他常见格式",
        FilmFault.UnreadableWithoutVlc => FilmPlayer.MissingVlc,
        _ => FilmPlayer.MissingDecoder,
    };
}
