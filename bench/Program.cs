// Does nothing but end at once with exit code 0.
return 0;
