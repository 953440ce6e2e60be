namespace Engine;

/// <summary>Where a movie's file has a picture. It is shown from its number on, until the next one begins.</summary>
readonly record struct MoviePicture(int Number, long Position, int Length);
