namespace Engine;

/// <summary>The place of one JPEG in a movie's file. It is shown from its frame number until the next picture's.</summary>
readonly record struct MoviePicture(int Number, long Position, int Length);
