using System.Reflection;

namespace Whale.Kit;

/// <summary>
/// Reads levels from text files. They lie in the folder of their game, and the build embeds them in its project. Their paths begin with that
/// folder, as in "cube_chain/Levels/Level1.txt".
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

    /// <param name="path">An absolute path leads to a file on the disk, for example with a level that the child has drawn.</param>
    /// <param name="parse">If the text is damaged, throws an exception that says what is wrong.</param>
    /// <exception cref="InvalidDataException">The file is missing or damaged. The message names the file and says what is wrong.</exception>
    public static T Read<T>(string path, Func<string, T> parse)
    {
        try
        {
            using var file = new StreamReader(Path.IsPathRooted(path) ? File.OpenRead(path) : OpenEmbedded(path));
            return parse(file.ReadToEnd());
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
