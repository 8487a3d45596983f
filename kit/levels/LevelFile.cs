using System.Reflection;

namespace Whale.Kit;

/// <summary>
/// Reads levels from text files in the folder of a game, which the build embeds in the game's project. The path of a file begins with the
/// game's folder, as in "cube_chain/Levels/Level1.txt".
/// </summary>
public static class LevelFile
{
    /// <summary>The projects in which a file can be. The kit doesn't know the games, so it searches all of them.</summary>
    static IEnumerable<Assembly> Projects => AppDomain.CurrentDomain.GetAssemblies().Where(assembly => !assembly.IsDynamic);

    /// <summary>Returns the number of files in a folder that has one for each level.</summary>
    public static int CountIn(string folder)
    {
        var paths = Projects.SelectMany(project => project.GetManifestResourceNames());
        return paths.Count(path => path.StartsWith($"{folder}/", StringComparison.Ordinal));
    }

    /// <summary>
    /// Reads an embedded file. If the path is absolute, reads a file on the disk instead, which may contain a level that the child has
    /// drawn.
    /// </summary>
    /// <param name="parse">If the text is damaged, throws an exception that says what is wrong.</param>
    /// <exception cref="InvalidDataException">The file is missing or damaged. The message contains the path and the reason.</exception>
    public static T Read<T>(string path, Func<string, T> parse)
    {
        try
        {
            using var file = Path.IsPathRooted(path) ? File.OpenRead(path) : OpenEmbedded(path);
            var text = new StreamReader(file).ReadToEnd();
            return parse(text);
        }
        catch (Exception error)
        {
            var message = error is FileNotFoundException ? $"无法加载关卡数据: {path}" : $"{path}: {error.Message}";
            throw new InvalidDataException(message, error);
        }
    }

    static Stream OpenEmbedded(string path)
    {
        var files = Projects.Select(project => project.GetManifestResourceStream(path));
        return files.FirstOrDefault(file => file != null) ?? throw new FileNotFoundException();
    }
}
